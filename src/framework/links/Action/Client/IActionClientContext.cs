namespace KXFrameWork.Scut;

/// <summary>The program around a client.</summary>
public interface IActionClientContext : IActionClientConfig
{
    bool InternetReachable { get; }

    /// <summary>In each frame, on the thread on which all callbacks run.</summary>
    event Action? OnUpdate;

    event Action? OnAppQuit;

    /// <summary>The player sees that he has to wait.</summary>
    bool ShowLoading { get; set; }

    /// <summary>The server says what time it is.</summary>
    void Sync(DateTime now);

    bool IsSynced { get; }
    DateTime Now { get; }

    void OnObjectPushedFromServer(object obj);
}
