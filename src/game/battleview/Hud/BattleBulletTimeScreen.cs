namespace K7.BattleGUI;

/// <summary>Marks what darkens the field while time stands still.</summary>
public sealed class BattleBulletTimeScreen : Component;
