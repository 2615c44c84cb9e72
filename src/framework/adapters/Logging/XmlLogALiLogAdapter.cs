namespace KXFrameWork.Common;

/// <summary>The logging stack: lines go to the console, to a file for each start, and where its configuration says.</summary>
public sealed class XmlLogALiLogAdapter : AbsDynamicLinkLibrary<XmlLogALiLogAdapter>
{
    public static void Link()
    {
        if (Linked("XmlLogALiLogAdapter"))
            return;
        Solo<IXmlLogConfigFileHelper, XmlLogConfigFileHelperImpl>.Bind();
        OrderedManualBootLoader.Add(
            typeof(KXLogManagerBinder), 1024, nameof(KXLogManagerBinder),
            KXLogManagerBinder.Enable_DoInBootLoader, KXLogManagerBinder.DoInBootLoader);
    }
}
