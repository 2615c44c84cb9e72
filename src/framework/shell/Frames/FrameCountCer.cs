namespace KXFrameWork.Common;

/// <summary>The frame in which something was made.</summary>
public readonly record struct FrameCountCer(int FC)
{
    public static FrameCountCer New => new(World.Current.Time.Frame);

    /// <summary>In frames.</summary>
    public int Age => World.Current.Time.Frame - FC;
}
