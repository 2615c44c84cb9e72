namespace KXFrameWork.Common;

public static class XmlLogConfigFileHelper
{
    /// <summary>The program does without the logging stack, on purpose or because it isn't linked.</summary>
    public static bool XmlLogDisabled => Solo<IXmlLogConfigFileHelper>.One is not { XmlLogDisabled: false };

    /// <inheritdoc cref="IXmlLogConfigFileHelper.EnableInnerLog"/>
    public static bool EnableInnerLog => Solo<IXmlLogConfigFileHelper>.One is { EnableInnerLog: true };
}
