namespace KXFrameWork.Interface.IOC;

/// <summary>How the program sends its lines to a developer who watches.</summary>
public interface IPelixArgs
{
    bool EnablePellixLogInEditor { get; }

    /// <summary>Forgets the watcher's address at the end.</summary>
    bool DiablePellixSaveFile { get; }

    bool DisablePellixPing { get; }

    /// <summary>The player's name, for the watcher.</summary>
    Func<string>? GetUserNameFunc { get; }
}
