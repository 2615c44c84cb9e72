namespace KXFrameWork.Common;

/// <summary>Settles the second JSON engine, if the program brings one.</summary>
[KXInitOnBoot(1025), KXExcludeFromScan]
public static class SSJsonConfigBooter
{
    public static bool Enable_Do() => The<ISSJson>.Exists;

    public static void Do()
    {
        if (The<ISSJson>.May is not { } json)
            return;
        json.IncludeNullValuesInDictionaries = true;
        json.AOT_ForDictionary();
    }
}
