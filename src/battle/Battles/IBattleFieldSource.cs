namespace K7.BattleSystem;

/// <summary>Where battles find the files of their fields. The program binds one.</summary>
public interface IBattleFieldSource : ISolo
{
    /// <summary>Null when there is no such file.</summary>
    byte[]? Load(string key);
}
