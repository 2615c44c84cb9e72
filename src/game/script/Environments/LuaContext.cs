namespace K7.GameMap;

/// <summary>What the script of a map's event is told.</summary>
public sealed class LuaContext
{
    /// <summary>The event that runs it.</summary>
    public Component? currentEnv;

    public string? paras;

    /// <summary>The name of the event's own script. The game host knows its part of the story by it.</summary>
    public string? luaFile;
}
