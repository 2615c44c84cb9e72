namespace RV58.Server.Shared;

/// <summary>What journeys have brought so far.</summary>
public sealed class RoguelikeRuntimeData(SPojoDomain domain) : SaveablePojo(domain)
{
    public SaveableStrDictionary Achievement { get => GetPojoAutoCreate<SaveableStrDictionary>(nameof(Achievement)); set => SavePojo(nameof(Achievement), value); }

    /// <summary>The journey that the player is on; empty when there is none.</summary>
    public string CurrentRecordKey { get => Get(nameof(CurrentRecordKey), ""); set => Save(nameof(CurrentRecordKey), value); }
    public SList<string> UnlockRecord { get => GetStringList(nameof(UnlockRecord)); set => SaveStringList(nameof(UnlockRecord), value); }
}
