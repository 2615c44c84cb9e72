namespace Scripts.GameMap.TimelineExtend;

public enum K7StroyControlAssetType
{
    Single = 0,

    /// <summary>A script of several lines.</summary>
    Multi = 1,
}
