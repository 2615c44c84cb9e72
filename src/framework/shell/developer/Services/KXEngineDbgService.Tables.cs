using KXFrameWork.ConfigTable;

namespace KXFrameWork.Common;

// Rows that a designer changed while the game runs.
public static partial class KXEngineDbgService
{
    private static readonly Lazy<BeanDictFacadeToolsV1<IBeanDictContext>> tables = new(static () =>
    {
        var updater = new XMLBDUpdater(PSolo<IBeanDictContext>.One!);
        return new(static () => PSolo<IBeanDictContext>.One, () => updater, static () => ConfigTable.ConfigTable.Instance, static () => Solo<IKnowManualHotPatch>.One);
    });

    private static long xmlLastUpdate;

    /// <summary>Lets the sender leave out what the game has already.</summary>
    [KXRPC]
    public static Boxed<long> GetXMLLastUpdate()
    {
        CheckAccess();
        return new(Volatile.Read(ref xmlLastUpdate));
    }

    /// <inheritdoc cref="BeanDictFacadeToolsV1{T}.UploadXMLAndUpdateConfigTableV1"/>
    [KXRPC]
    public static string UploadXMLAndUpdateConfigTableV1(Dictionary<string, string> xmlDict, long lastUpdate, bool force, bool createCEValue)
    {
        CheckAccess();
        return tables.Value.UploadXMLAndUpdateConfigTableV1(xmlDict, ref xmlLastUpdate, lastUpdate, force, createCEValue);
    }

    /// <inheritdoc cref="BeanDictFacadeToolsV1{T}.UploadXMLAndUpdateConfigTableV1MainThread"/>
    [KXRPC]
    public static string UploadXMLAndUpdateConfigTableV1MainThread(Dictionary<string, string> xmlDict, long lastUpdate, bool force, bool createCEValue)
    {
        CheckAccess();
        return tables.Value.UploadXMLAndUpdateConfigTableV1MainThread(xmlDict, ref xmlLastUpdate, lastUpdate, force, createCEValue);
    }
}
