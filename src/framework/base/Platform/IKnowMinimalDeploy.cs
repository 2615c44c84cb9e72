namespace KXFrameWork.Interface.IOC;

public interface IKnowMinimalDeploy
{
    /// <summary>The program was installed without the content that it can download.</summary>
    bool IsMinimalDeploy { get; }
}
