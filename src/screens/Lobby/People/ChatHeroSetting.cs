namespace QinglanValley;

/// <summary>A hero who may stand somewhere in the lobby and talk.</summary>
/// <param name="HeroKey">Only players who have this hero meet him.</param>
/// <param name="LuaFile">What he says: a script among those of the heroes in the lobby.</param>
/// <param name="Condition">None is always fulfilled.</param>
/// <param name="Prob">1 is always.</param>
/// <param name="PosIndex">Where he stands.</param>
public sealed record ChatHeroSetting(string HeroKey, string LuaFile, Func<bool>? Condition, float Prob, int PosIndex);
