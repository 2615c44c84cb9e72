namespace KXFrameWork.SPojo;

/// <summary>What one side may do with the data that it shares with another.</summary>
/// <param name="StoreAllPojos">Finds objects by id, which updates need.</param>
/// <param name="NeedFullChangedList">Tells of each change that an update brings, not only of those that somebody waits for.</param>
/// <param name="FullControl">Owns the data: sees what is private and writes everything.</param>
/// <param name="EnableConflictCheck">Refuses a difference in what was changed here too.</param>
internal readonly record struct DomainRights(
    bool StoreAllPojos = false, bool DisableSubmit = false, bool NeedFullChangedList = false,
    bool FullControl = false, bool EnableConflictCheck = false)
{
    // Both sides write.
    public static readonly DomainRights TwoWayClient = new(StoreAllPojos: true, NeedFullChangedList: true, EnableConflictCheck: true);
    public static readonly DomainRights TwoWayServer = TwoWayClient with { FullControl = true };

    // Only the server writes.
    public static readonly DomainRights SkyClient = new(StoreAllPojos: true, DisableSubmit: true, NeedFullChangedList: true);
    public static readonly DomainRights SkyServer = new(FullControl: true);

    public static readonly DomainRights SelfTest = new(StoreAllPojos: true, NeedFullChangedList: true, FullControl: true);
    public static readonly DomainRights Dummy = new(DisableSubmit: true, FullControl: true);

    public static DomainRights Shared =>
        new(SPojoConfig.SharedDomainStoreDict, SPojoConfig.DisableSubmit, FullControl: true);
}
