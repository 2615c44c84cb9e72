namespace K7.BattleSystem;

/// <summary>Numbers the objects of a battle, whatever they are: 1, 2, 3 …</summary>
public sealed class BattleIDStore
{
    private int last;

    public int Next() => ++last;
}
