/*
 * Holds the guid that AssetInfo.Guid hands on to MetaFileUtils.GetGuid, null while unset.
 */
namespace MLib.Files;

public sealed class ScriptInfo
{
    public string? guid { get; set; }
}
