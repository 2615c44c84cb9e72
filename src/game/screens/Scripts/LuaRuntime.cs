namespace RV58.GameDemo;

/// <summary>Has the scripts' environment ready while the game is played. Developers run and reload scripts through it.</summary>
[Engine.OwnContent]
public sealed class RezuDiroDideLuaRuntime : Component
{
    public const string SceneObjectName = "[RezuDiroDideLuaRuntime]";
    public const string LastExecutedLuaPathSaveKey = "editor_luaFileName";

    /// <summary>What <see cref="OnExecuteLua"/> runs.</summary>
    public string LuaFileName = "";

    protected override void OnStart()
    {
        World.Scenes.Keep(Owner);
        LuaExecutor.Init();
        LuaFileName = World.Preferences.GetText(LastExecutedLuaPathSaveKey, LuaFileName);
    }

    public void OnExecuteLua()
    {
        LuaExecutor.ExecuteLuaFileSimple(LuaFileName);
        World.Preferences.Set(LastExecutedLuaPathSaveKey, LuaFileName);
        World.Preferences.Save();
    }

    /// <summary>Whatever scripts remember is lost.</summary>
    public static void ReloadLuaBootFile()
    {
        LuaExecutor.Reset();
        LuaExecutor.Init();
    }

    public static void ReloadHotfix()
    {
        LuaExecutor.Init();
        LuaExecutor.LoadHotfixLuaFiles();
    }
}
