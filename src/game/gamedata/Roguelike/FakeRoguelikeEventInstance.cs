namespace RV58.Roguelike;

/// <summary>An event on the map of a journey.</summary>
public sealed class FakeRoguelikeEventInstance
{
    public string? CurEventKey;
    /// <summary>From 1 to 9.</summary>
    public int Pos;
    public int BeginRound;
    /// <summary>How many rounds it stays.</summary>
    public int ExistedRound;

    public FakeRoguelikeEventInstance() { }

    /// <param name="type">Isn't kept.</param>
    public FakeRoguelikeEventInstance(string curEventKey, int pos, int beginRound, int existedRound, int type) =>
        (CurEventKey, Pos, BeginRound, ExistedRound) = (curEventKey, pos, beginRound, existedRound);
}
