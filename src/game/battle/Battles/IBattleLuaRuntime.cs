namespace K7.BattleSystem;

/// <summary>Runs the scripts of battles. The program binds one; without it they don't run.</summary>
public interface IBattleLuaRuntime : ISolo
{
    /// <summary>Calls a function of a script.</summary>
    void LoadLua(string lua, string function, Dictionary<string, object> args);
}
