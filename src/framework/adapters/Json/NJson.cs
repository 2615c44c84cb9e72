namespace KXFrameWork.Common;

/// <summary>The engine for objects of any type.</summary>
[KXInitOnBoot(16), KXExcludeFromScan]
public sealed class NJson : AbsDynamicLinkLibraryAutoBootable<NJson>
{
    public static void Link()
    {
        if (Linked("NJson", Link))
            return;
        Solo<INJson, NJsonImpl>.Bind();
        Solo<IQuillJsonByN, QuillJsonByNImpl>.Bind();
        Solo<IFastJsonEngine, FastJsonHelper>.Bind();
    }
}
