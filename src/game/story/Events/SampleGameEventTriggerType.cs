namespace Scripts.GameMap;

public enum SampleGameEventTriggerType
{
    /// <summary>Shown as a button.</summary>
    Clicked = 0,

    /// <summary>Begins as soon as the player sees it.</summary>
    Enter = 1,
}
