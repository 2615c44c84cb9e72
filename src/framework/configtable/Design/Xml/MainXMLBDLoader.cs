namespace KXFrameWork.ConfigTable;

/// <summary>Loads all rows but those of other languages.</summary>
public sealed class MainXMLBDLoader(IXMLBDLoaderContext context) : XMLBDLoader(context)
{
    /// <summary>The folder of translated workbooks, as it stands in the names of their XML files.</summary>
    private const string Translated = "Localization_";

    public override string[] XmlFiles => Array.FindAll(
        base.XmlFiles, static file => Path.GetFileName(file) is var name && !name.StartsWith(Translated, StringComparison.Ordinal)
            && !name.Contains("_" + Translated, StringComparison.Ordinal));
}
