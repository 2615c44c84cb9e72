namespace RV58.GameDemo;

/// <summary>How far the player is with the journeys.</summary>
public sealed record RoguelikeInfo(int AchieveCount, int AchieveTotal, int UnlockCount, int RougelikeTotal);
