namespace KXFrameWork.ConfigTable;

/// <summary>Which versions of the tables are left aside although they are there.</summary>
public static class CTDataLoaderConfig
{
    public static bool SkipListVerV3 { get; set; } = KXRuntimeOptions.Has("ConfigTable_SkipListVerV3", false);
    public static bool SkipListVerV4 { get; set; } = KXRuntimeOptions.Has("ConfigTable_SkipListVerV4", false);
    public static bool SkipListVerV4Full { get; set; } = KXRuntimeOptions.Has("ConfigTable_SkipListVerV4Full", false);

    /// <summary>V2 with its patch comes first, on devices.</summary>
    public static bool UseV2IfExists { get; set; } = KXRuntimeOptions.Has("ConfigTable_UseV2IfExists", false);

    /// <summary>The first that is there and not left aside; V2 if there is no other.</summary>
    internal static string Choose(string v2, string v3, string v4, string v4Full, Predicate<string> exists)
    {
        foreach (var (file, isSkipped) in new[] { (v4Full, SkipListVerV4Full), (v4, SkipListVerV4), (v3, SkipListVerV3) })
            if (!isSkipped && exists(file))
                return file;
        return v2;
    }
}
