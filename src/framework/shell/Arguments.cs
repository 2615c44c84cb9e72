namespace KXFrameWork.Interface.IOC;

public interface IAppIceBindArgs
{
    /// <summary>Runs once, among the boot steps.</summary>
    Action? AppIceBind { get; }
}

public interface IAfterBooted
{
    void OnBooted();
}

public interface IKnowMainMenuScene
{
    /// <summary>The scene whose appearance means that the game is there.</summary>
    string? MainMenuSceneName { get; }
}

public interface IHasAppVersionKey
{
    /// <summary>Names what is published, in the program's serial text and its version label.</summary>
    string? AppVersionKey { get; }
}

public interface IFileSaverArgs
{
    /// <summary>Runs on the main thread.</summary>
    Action<string>? OnDiskFullMainThreaded { get; }
}

/// <summary>What the resource loader asks of the program.</summary>
public interface IResourceLoaderArgs
{
    /// <summary>A sequence of the loader's settings for pools of templates; null leaves them as they are.</summary>
    object? PrefabPoolConfig { get; }

    /// <summary>For editors: the bundles with the folders that they are built from.</summary>
    IReadOnlyDictionary<string, string>? InnerAbFolderDictEditorOnly { get; }

    /// <summary>For editors: the folders with the game's templates.</summary>
    IReadOnlyCollection<string>? InnerPrefabSearchPathsEditorOnly { get; }

    /// <summary>The mods to load; null for all.</summary>
    List<string>? IncludeMods { get; }

    /// <summary>The index was made by an old tool, which wrote the keys of folders without a slash at their end.</summary>
    bool OldAssetFolderKey { get; }

    /// <summary>Mods that everybody may have don't count.</summary>
    bool NoPublicMod { get; }

    /// <summary>The extensions of further kinds of assets that come in folders.</summary>
    IReadOnlyDictionary<Type, string[]>? ExtraTypeExts { get; }
}

public interface ILogSysBootArgs
{
    /// <summary>The cloud log tells the console about its own troubles.</summary>
    bool AliLogInternalLogUsingMini { get; }

    /// <summary>The summary of the boot is written as warnings, so that it is seen everywhere.</summary>
    bool WarnBooter { get; }

    bool LogThreadCountWhenAppExit { get; }

    /// <summary>Where the cloud log keeps this program's lines.</summary>
    string? AliLogStore { get; }

    /// <summary>Loggers that exist from the boot on.</summary>
    IReadOnlyList<string>? PreloadLoggers { get; }
}

/// <summary>The program's own log configuration.</summary>
public interface IKnowXmlLogFilePath : ISolo
{
    string FilePath { get; }

    /// <summary>Whoever reads or writes the file holds this lock.</summary>
    object FileSyncObj { get; }
}

public interface IKnowXmlLogURL
{
    /// <summary>Where the log configuration is downloaded from, in the order in which they are tried.</summary>
    IReadOnlyList<string>? XmlLogURLS { get; }
}

public interface IScreenLoggerArgs
{
    /// <summary>Developers see the log on the screen.</summary>
    bool ShowScreenLogger { get; }
}

public interface IMemDashBoardArgs
{
    /// <summary>Developers see on the screen what memory is in use.</summary>
    bool ShowMemDashBoard { get; }
}

/// <summary>The service that developers call a running game with.</summary>
public interface IWebHostArgs
{
    /// <summary>0 for none.</summary>
    Func<int>? WebHostDefaultServerPort { get; }

    /// <inheritdoc cref="WebHostDefaultServerPort"/>
    uint KXWebHostRPCDemoPort { get; }

    /// <summary>Runs after somebody uploaded scripts.</summary>
    Action? LuaUpdated { get; }
}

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

public interface IKXRemoteConfigBooterArgs
{
    bool EnableRemoteConfig { get; }

    /// <summary>The document for all devices.</summary>
    string? RemoteConfigURL { get; }

    /// <summary>The document for this device, whose id takes the place of {0}.</summary>
    string? RemoteConfigURL4Device { get; }

    Func<string>? GetUserNameFunc { get; }
}

/// <summary>Runs scripts that developers send.</summary>
public interface ILuaExecutor
{
    bool LuaEnvSupported { get; }
    bool LuaEnvReady { get; set; }

    /// <param name="memo">Names the script in the log.</param>
    /// <param name="code">The script.</param>
    void LuaRun(string memo, string code);
}

/// <summary>How an authoring tool stops a game that it tries out.</summary>
public interface IExitAppInEditor
{
    void Exit();
}
