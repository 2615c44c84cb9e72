namespace KXFrameWork.ConfigTable;

/// <summary>The places that <see cref="ValueBundleHelper.GenData"/> works with.</summary>
/// <param name="CEValuesListVer">The shipped file.</param>
/// <param name="ActiveValueFile">What it is made of.</param>
public sealed record GenDataFolderPathArgs(
    string CachePath, string RegPath, string XlsPath, string XmlPath, string CEValuesListVer, string ActiveValueFile);
