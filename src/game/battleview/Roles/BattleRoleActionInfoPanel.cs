namespace K7.BattleGUI;

/// <summary>Marks the place where <see cref="BattleRoleActionItem"/>s lie.</summary>
public sealed class BattleRoleActionInfoPanel : Component;
