namespace KXFrameWork.ConfigTable;

/// <summary>Loads the rows of a bundle.</summary>
/// <inheritdoc cref="PartialXmlHelper"/>
public sealed class PartialXMLBDLoader(IBeanDictContext context, string valueBundleXmlFileShort) : XMLBDLoader(context)
{
    private readonly PartialXmlHelper files = new(context, valueBundleXmlFileShort);

    public override string[] XmlFiles => files.XmlFiles;
    public override string XmlFilesSource => files.XmlFilesSource;

    /// <summary>Translators write single texts; their language is shipped with whole rows.</summary>
    protected override Dictionary<string, Dictionary<string, BaseBean>> LoadOthers()
    {
        Dictionary<string, Dictionary<string, BaseBean>> rows = [];
        DoWork(Context, rows, new MainXMLBDLoader(Context).XmlFiles, "*.xml", null);
        return rows;
    }
}
