/*
 * Holds the script entry through which AssetInfo.Guid reaches the guid, null while unset.
 */
namespace MLib.Files;

public sealed class MBInfo
{
    public ScriptInfo? m_Script { get; set; }
}
