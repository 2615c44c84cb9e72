namespace K7.BattleSystem;

/// <summary>A straight way, and how it is gone.</summary>
public struct MoveContext(Vector2 desPos)
{
    public Vector2 DesPos = desPos;

    /// <summary>In seconds.</summary>
    public float Duration = 0.5f;
    public LookAtState LookAt = LookAtState.Forward;
    public bool IsDash;

    /// <summary>Others don't hinder it.</summary>
    public bool PassThough;
    public bool MoveInBulletTime;
}
