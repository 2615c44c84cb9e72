namespace QinglanValley;

/// <summary>Answers events with windows, without being one.</summary>
public abstract class UIControllerBase
{
    public abstract void RegisterUIEvent();
}
