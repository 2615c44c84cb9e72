namespace QinglanValley;

/// <summary>A hero who may stand somewhere in the lobby and talk. Only players who have him meet him.</summary>
public sealed class ChatHeroSetting
{
    [NamedIn("hero")] public string HeroKey { get; set; } = "";

    /// <summary>What he says: a script among those of the heroes in the lobby.</summary>
    [NamedIn("*/lua/chat_heros/*")] public string LuaFile { get; set; } = "";

    /// <summary>None is always fulfilled.</summary>
    [NotAuthored]
    public Func<bool>? Condition { get; set; }

    /// <summary>1 is always.</summary>
    public float Prob { get; set; } = 1;

    /// <summary>Where he stands.</summary>
    public int PosIndex { get; set; }
}
