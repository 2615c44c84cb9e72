namespace KXFrameWork.Common;

/// <summary>What a scheduler knows of a task.</summary>
public sealed class TokenInTickedTask
{
    /// <summary>When it runs next, as <see cref="SharedG.LClock"/> counts.</summary>
    public long NextLoop;

    /// <summary>For the task's owner.</summary>
    public object? Token { get; set; }
}
