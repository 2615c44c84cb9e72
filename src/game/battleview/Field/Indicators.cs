namespace K7.BattleGUI.BattleIndicator;

/// <summary>Lies on the ground where something is aimed at: a spot, and the range around it.</summary>
public sealed class CastDecal : Component
{
    private static readonly Color ally = Color.Parse("#7FE0B8"), enemy = Color.Parse("#FF8A5A"), enemySpot = Color.Parse("#FFD07A");

    public GroundPicture m_Spot = null!;
    public GroundPicture m_Range = null!;

    public void Show() => Owner.Active = true;
    public void Hide() => Owner.Active = false;

    /// <summary>The spot alone.</summary>
    public void ShowRadius(float radius, bool isEnemy)
    {
        m_Spot.Size = Vector2.One * (radius * 2);
        m_Spot.Color = isEnemy ? enemySpot : ally;
        m_Spot.Owner.Active = true;
        ShowRange(false);
    }

    /// <summary>The range; a spot that was shown before stays in its middle.</summary>
    public void ShowRange(float range, bool isEnemy)
    {
        m_Range.Size = Vector2.One * (range * 2);
        m_Range.Color = isEnemy ? enemy : ally;
        ShowRange(true);
    }

    public void ShowRange(bool show) => m_Range.Owner.Active = show;
}

/// <summary>Marks a cell that is offered to the player. All states that show it look alike.</summary>
public sealed class BattlePointIndicator : Component
{
    private IndicatorState _state;

    public GroundPicture? _meshRenderer;

    public void SetState(IndicatorState state)
    {
        _state = state;
        Owner.Active = _state is >= IndicatorState.Normal and < IndicatorState.Hide;
    }
}

public enum IndicatorState
{
    Normal,
    SelectingSelf,
    SelectingFriend,
    SelectingEnemy,
    Hide,
}
