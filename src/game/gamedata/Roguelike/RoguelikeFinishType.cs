namespace RV58.Roguelike;

/// <summary>How a journey ended, as the game host is told.</summary>
public static class RoguelikeFinishType
{
    public static readonly int Win = 1;
    public static readonly int Lose = 2;
    public static readonly int GiveUp = 3;
}
