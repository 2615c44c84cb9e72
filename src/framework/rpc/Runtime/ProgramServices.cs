using System.Reflection;
using KXFrameWork.RoomService;

namespace KXFrameWork.Interface.IOC;

public interface IKnowAppPaused : ISolo
{
    /// <summary>The player is elsewhere.</summary>
    bool AppPaused { get; }

    bool AppLostFocus { get; set; }

    /// <summary>Both, for the log lines of links.</summary>
    string AppPauseFocusInfo { get; }
}

/// <summary>Makes libraries known to the default dispatch context, for services and for types by name.</summary>
public interface IDorrinTolvar : ISolo
{
    void AddAssemblis(string reason, params Assembly?[] asms);
}

/// <summary>The texts that calls name by numbers. Servers hand the numbers out.</summary>
public interface IRpcStringService : ISolo
{
    /// <summary>Downloads the texts in the background, unless the highest number is this one.</summary>
    void Download(string reason, int maxId, bool force);

    void Load(string yaml);
    void LoadPB(byte[] pb);

    /// <summary>-1 while there are no texts.</summary>
    int MaxId { get; }
}

/// <summary>When the callbacks of the action protocol run. Without one they run at once.</summary>
public interface IGameActionCallbackRunner : ISolo
{
    void Schedule(Action<Dictionary<object, object>> callback, Dictionary<object, object> result);
}

/// <summary>Knows which factory the program uses.</summary>
public interface IDefaultSimpleRoomLogicFactory : ISolo
{
    SimpleRoomLogicFactory I { get; }
}

public interface INetStatusChecker : ISolo
{
    /// <summary>Finds out whether an address can be reached and tells the logger, later.</summary>
    void Do(string reason, IKXLogger logger, string url);
}

public interface IEscapeURL : ISolo
{
    string Escape(string text);
}

/// <summary>The server that developers try remote calls with.</summary>
public interface IRpcClientTestLocalSettings
{
    string? ServerURL { get; }
}
