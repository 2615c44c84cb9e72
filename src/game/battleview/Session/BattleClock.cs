using K7.BattleSystem;

namespace K7.BattleGUI;

/// <summary>The one place that sets the game's speed during a battle: it stands still while nobody looks, and in bullet time.</summary>
public sealed class BattleClock : IBattleTimeScale
{
    private float asked = 1;

    public static BattleClock Instance { get; } = new();

    public bool IsAway
    {
        get;
        set
        {
            field = value;
            Apply();
        }
    }

    public bool IsFrozen
    {
        get;
        set
        {
            field = value;
            Apply();
        }
    }

    public void Set(float timeScale)
    {
        asked = timeScale;
        Apply();
    }

    /// <summary>The battle is over: everything goes at its usual speed.</summary>
    public void Reset()
    {
        (IsAway, IsFrozen) = (false, false);
        Set(1);
    }

    private void Apply() => World.CurrentOrNull?.Time.Scale = IsAway || IsFrozen ? 0 : asked;
}
