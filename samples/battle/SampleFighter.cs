namespace BattleSample;

/// <summary>Somebody in the sample battle, and what he does over and over.</summary>
/// <param name="Does">The clip of his blows; empty when he only stands there.</param>
/// <param name="At">The second of each round in which he begins.</param>
internal sealed record SampleFighter(string Key, float X, float Z, bool IsEnemy = false, string Does = "", float At = 0);
