namespace KXFrameWork.Interface.IOC;

/// <summary>How an authoring tool stops a game that it tries out.</summary>
public interface IExitAppInEditor
{
    void Exit();
}
