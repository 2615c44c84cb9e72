namespace K7.BattleGUI.BattleIndicator;

public enum IndicatorState
{
    Normal,
    SelectingSelf,
    SelectingFriend,
    SelectingEnemy,
    Hide,
}
