namespace K7.GameMap;

/// <summary>Asks the player now and then whether a story shall go on that doesn't end by itself.</summary>
public static class EndlessStory
{
    /// <summary>False when he has had enough: all scripts have been ended.</summary>
    public static async Task<bool> GoesOn()
    {
        if (!ScriptWaits.IsLong || !await UITools.ShowMessageBoxAsync("这段故事很长。就听到这里吗？"))
            return true;
        LuaExecutor.Stop();
        return false;
    }
}
