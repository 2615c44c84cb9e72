namespace K7.BattleGUI;

public enum BlinkColorMode
{
    /// <summary>The blink's colour alone.</summary>
    ColorSwitch,
    /// <summary>The blink's colour added to the model's own.</summary>
    ColorAdd,
}
