namespace KXFrameWork.XLS2XML;

/// <summary>The converter, for tools: the game doesn't link it.</summary>
public sealed class Xls2XMLG : AbsDynamicLinkLibraryAutoBootable<Xls2XMLG>
{
    public static void Link()
    {
        if (Linked("Xls2XMLG", Link))
            return;
        Solo<IConvertorHelperV1, ConvertorHelperV1Impl>.Bind();
        Solo<IGenDataToolV2, GenDataToolV2>.Bind();
    }
}
