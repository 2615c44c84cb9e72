namespace KXFrameWork.Basalt.Support.NPCService;

/// <summary>When a player of the platform leaves.</summary>
public enum ExitModeType
{
    WITH_CREATOR = 0,
    FIXED = 1,
}
