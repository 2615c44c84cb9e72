namespace K7.BattleGUI;

/// <summary>What a <see cref="TimelordDirector"/> does to the weight of its timeline.</summary>
public enum BlendType
{
    None = 0,
    In = 1,
    Out = 2,
    /// <summary>The timeline jumped; the motion from before fades.</summary>
    Seek = 3,
}
