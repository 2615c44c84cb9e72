namespace KXFrameWork.Scut;

/// <summary>For developers who stop in a debugger while a server waits.</summary>
public interface IScutSocketOptionsDevOnly : ISolo
{
    /// <summary>Tells the server of the next one.</summary>
    uint DevFlagToServer { get; }

    bool LetServerKeepIdleConnection { get; }
    bool NoHeartBeat { get; }
    bool NoActionTimeOut { get; }
    string SocketOptionsDesc { get; }
}
