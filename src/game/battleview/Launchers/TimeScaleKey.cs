namespace K7.BattleGUI;

/// <summary>How quickly a test battle passes.</summary>
public enum TimeScaleKey
{
    X0_1,
    X0_2,
    X0_5,
    X1,
    X2,
}
