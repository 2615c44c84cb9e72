using System.Collections;

namespace KXFrameWork.Interface.IOC;

/// <summary>What the engine loads or runs over several frames, as tasks. To be called on the main thread.</summary>
public interface IAsyncHelper : ISolo
{
    /// <summary>Null for a file that is no bundle.</summary>
    Task<Bundle?> LoadAssetBundleAsync(string path);

    /// <param name="path">With or without the scenes' extension.</param>
    /// <param name="add">Joins the open scenes instead of taking their place.</param>
    Task LoadSceneAsync(string path, bool add);

    Task<object?> LoadAssetAsync(Bundle bundle, string name, Type type);
    Task<object[]> LoadAllAssetAsync(Bundle bundle, Type type);

    /// <summary>All sprites of a picture.</summary>
    Task<Sprite[]> LoadAssetSubAstSpriteAsync(Bundle bundle, string name);

    Task FromCoroutine(IEnumerator routine);
}

/// <summary>A short text at the top of the screen. A new one takes the place of the old.</summary>
public interface IScreenlabel
{
    string Message { get; }

    /// <summary>Until the next.</summary>
    void Show(string msg, Color color);

    void Show(string msg, Color color, float howLong);

    /// <summary>Several times, all in seconds: <paramref name="delay"/> before the first, <paramref name="skipped"/> after each.</summary>
    void Show(string msg, Color color, int count, float delay, float howLong, float skipped);
}

/// <summary>Lets a bar follow the boot by how long each step took the last time.</summary>
public interface IBootProgressHistory
{
    /// <summary>A step is reached: how far that was last time, 0 to 1, or -1 when nobody knows.</summary>
    float this[string key] { get; }

    /// <summary>The last step is reached.</summary>
    void Finish(string lastKey);
}

public interface IMemoryGC : ISolo
{
    /// <summary>Collects garbage, if the program allows it, and gives the bytes in use afterwards.</summary>
    long ClearMemGCOnly(string reason);
}

/// <summary>Sends the engine's lines to a developer's tool while one listens. Any thread calls it.</summary>
public interface IRemoteLog : ISolo
{
    /// <summary>Whether a line would be of any use now. Asked for each line.</summary>
    bool Wanted { get; }

    string Status { get; }

    /// <param name="level">Of the framework's levels.</param>
    /// <param name="text">The line.</param>
    /// <param name="stack">Only of errors and exceptions, else empty.</param>
    void TryRemoteLog(KXLogLevel level, string text, string stack);
}

/// <summary>What a logging stack can tell of itself.</summary>
public interface IHasLoggerInfo
{
    int MaxLogLen { get; }
}

internal sealed class LoggerInfo : IHasLoggerInfo
{
    public int MaxLogLen => XmlLogCoreStatus.MaxLogLen;
}

/// <summary>
/// The part of the program that runs in the device's own system, where there is one. Queries go by numbers, messages
/// carry four numbers and four texts.
/// </summary>
public interface IPlatformBridge : ISolo
{
    long GetLong(int type);
    long GetLong(int type, int[] numbers, string[] texts);
    int GetInt(int type);
    string? GetText(int type);
    void Send(int message, int[] numbers, string[] texts);
}

public interface IKXHasName
{
    string Name { get; }
}
