namespace KXFrameWork.ConfigTable;

/// <summary>Brings the changed rows of a bundle. There is one for each tag, which remembers what it brought.</summary>
public sealed class PartialXMLBDUpdater : XMLBDUpdater
{
    private static readonly Dictionary<string, PartialXMLBDUpdater> ofTags = [];

    private readonly PartialXmlHelper files;

    private PartialXMLBDUpdater(IBeanDictContext context, string tag) : base(context) => files = new(context, tag);

    public override string[] XmlFiles => files.XmlFiles;
    public override string XmlFilesSource => files.XmlFilesSource;

    /// <param name="context">Counts for the first who asks for a tag.</param>
    public static PartialXMLBDUpdater Get(IBeanDictContext context, string tag)
    {
        lock (ofTags)
            return ofTags.TryGetValue(tag, out var updater) ? updater : ofTags[tag] = new(context, tag);
    }
}
