/*
 * Loads the game's rows into the process-wide configuration table and makes new players on top of
 * them. NewPlayer loads first, so tests that start from a player need not call Load themselves.
 */
using System.Reflection;
using K7.Shared;
using KXFrameWork.ConfigTable.AppSupport;
using KXFrameWork.ConfigTable.Rows;
using KXProtoBuf;

namespace GameDataTests;

/// <summary>The game's rows as they are written, once for the process, and players to try them on.</summary>
internal static class GameRows
{
    /// <summary>
    /// Lazy runs Read once even when tests ask from several threads; if it throws, each later
    /// access gets the same exception.
    /// </summary>
    private static readonly Lazy<bool> loaded = new(Read);

    public static void Load() => _ = loaded.Value;

    public static GameData NewPlayer()
    {
        Load();
        return SPojoDomain<GameData>.CreateSkyServer(SPojoContextCurrent.I, "NA").CreateRoot();
    }

    private static bool Read()
    {
        // These settings and bindings are global, and they are in place before rows are read and
        // serialized.
        KXBasicConfig.NoLogo = KXLogManagerConfig.UseDefaultMiniLogManager = true;
        ContainerImpl.ColdBind();
        Solo<INJson, NJsonImpl>.Bind();
        Dorrin.Boot(DorrinContext.Default);
        Solo<IDorrin>.Bind(DorrinContext.Default);
        DorrinContext.Default.AddAssemblies("GameData", typeof(GameData).Assembly);
        CT.EnableSubBeanIndex = true;
        PSolo<IKnowCTProtobufTypes>.Bind(KnowBaseBeanTypesImpl.Instance);
        // The folder comes from the test assembly's metadata; Single throws unless there is
        // exactly one such entry.
        var folder = typeof(GameRows).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(data => data.Key == "Rows").Value!;
        var rows = RowFiles.Read(folder, KnowBaseBeanTypesImpl.Instance.GetBaseBeanAllTypesStrictlyOrderedNew());
        var table = CT.Context.PBTools.SerializeBeanList([.. rows.Values.SelectMany(type => type.Values)], EncodingType.RAW).Rows;
        return ConfigTable.Instance.InitSyncClear(table, update: false, listVer: true, null) == LoadStatus.OK
            ? true : throw new InvalidDataException("The rows can't be loaded");
    }
}
