namespace KXFrameWork.Interface.IOC;

public interface IAppIceBindArgs
{
    /// <summary>Runs once, among the boot steps.</summary>
    Action? AppIceBind { get; }
}
