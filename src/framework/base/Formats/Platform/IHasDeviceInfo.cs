namespace KXFrameWork.Interface.IOC;

/// <summary>Describes the machine to programs that run without an engine.</summary>
public interface IHasDeviceInfo
{
    string? DeviceInfo { get; }
}
