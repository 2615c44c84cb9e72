namespace KXFrameWork.Interface.IOC;

public interface IKXRemoteConfigBooterArgs
{
    bool EnableRemoteConfig { get; }

    /// <summary>The document for all devices.</summary>
    string? RemoteConfigURL { get; }

    /// <summary>The document for this device, whose id takes the place of {0}.</summary>
    string? RemoteConfigURL4Device { get; }

    Func<string>? GetUserNameFunc { get; }
}
