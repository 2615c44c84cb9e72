namespace KXFrameWork.Dynamic;

/// <summary>JSON from texts, for calls whose arguments come as texts.</summary>
[KXInitOnBoot(16), KXOptional]
public sealed class MLib461 : AbsDynamicLinkLibraryAutoBootable<MLib461>
{
    [KXAutoInvokeMethod]
    public static void Link()
    {
        if (!Linked("MLib461", Link))
            Solo<IMLib461Tools, MLib461Tools>.Bind();
    }
}
