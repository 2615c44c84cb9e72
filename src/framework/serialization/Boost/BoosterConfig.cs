namespace KXProtoBuf;

public static class BoosterConfig
{
    /// <summary>Remember which types have accessors, for those who look at a running program.</summary>
    public static readonly bool RegisterAllTypes = KXRuntimeOptions.Has("PB_RegisterAllTypes", false) || PlatformAware.IsEditor;
}
