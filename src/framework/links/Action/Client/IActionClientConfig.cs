using System.Reflection;

namespace KXFrameWork.Scut;

/// <summary>What servers hear of a program, and how patient it is. Times are in milliseconds.</summary>
public interface IActionClientConfig
{
    string GameVersion { get; }
    int DefaultActionTimeoutMS { get; }
    int HeartBeatIntervalMS { get; }
    int HeartBeatTimeoutMS { get; }

    /// <summary>Has the program's own actions.</summary>
    Assembly ActionAssembly { get; }

    /// <summary>The full name of an action's class, with {0} for its id.</summary>
    string ActionTypeFormat { get; }

    string ApplicationPlatform { get; }
}
