namespace KXFrameWork.SPojo;

public static class UpdateModeExt
{
    public static bool IsUpdating(this UpdateMode um) => um is UpdateMode.DiffUpdate or UpdateMode.FullUpdate;

    /// <summary>What comes is the whole truth, whatever was changed here.</summary>
    public static bool CanSkipConflictCheck(this UpdateMode um) => um is UpdateMode.Load or UpdateMode.FullUpdate;
}
