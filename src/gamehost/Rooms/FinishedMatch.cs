namespace GameHost.Rooms;

/// <summary>A ranked match from which its player has got nothing yet.</summary>
public sealed class FinishedMatch
{
    public bool IsWon { get; set; }
}
