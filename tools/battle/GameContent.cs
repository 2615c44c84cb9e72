/*
 * Fills the static state that battles read from a content folder: rows first, then assets, then
 * the cells of the battlefield. Load holds a lock throughout, so a second caller waits and then
 * finds the work done if it asks for the same folder.
 */
using System.Reflection;
using KXFrameWork.ConfigTable.AppSupport;
using KXFrameWork.ConfigTable.Rows;

namespace BattleTool;

/// <summary>Rows and assets as they are written, for programs that fight without a window.</summary>
internal static class GameContent
{
    private static readonly Lock gate = new();
    /// <summary>
    /// Set only as the last step of Load, so that a load that throws is tried again by the next
    /// call.
    /// </summary>
    private static string? loaded;

    /// <summary>What the program was built with.</summary>
    public static string OwnFolder { get; } =
        typeof(GameContent).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(data => data.Key == "Content").Value!;

    /// <summary>
    /// Stays empty until a Load has got as far as the battlefield.
    /// </summary>
    public static List<CellInfo> Field { get; private set; } = [];

    public static void Load() => Load(OwnFolder);

    /// <summary>Once for the whole program.</summary>
    public static void Load(string content)
    {
        lock (gate)
        {
            // Paths are compared as text: another spelling of the same folder loads everything
            // again.
            if (loaded == content)
                return;
            KXBasicConfig.NoLogo = KXLogManagerConfig.UseDefaultMiniLogManager = true;
            ContainerImpl.ColdBind();
            Dorrin.Boot(DorrinContext.Default);
            CT.EnableSubBeanIndex = true;
            PSolo<IKnowCTProtobufTypes>.Bind(KnowBaseBeanTypesImpl.Instance);
            var rows = RowFiles.Read(Path.Combine(content, "Rows"), KnowBaseBeanTypesImpl.Instance.GetBaseBeanAllTypesStrictlyOrderedNew());
            // The rows read from text are serialized first, because the table is initialized from
            // that form.
            var table = CT.Context.PBTools.SerializeBeanList([.. rows.Values.SelectMany(type => type.Values)], EncodingType.RAW).Rows;
            if (ConfigTable.Instance.InitSyncClear(table, update: false, listVer: true, null) != LoadStatus.OK)
                throw new InvalidDataException($"{content}: the rows can't be loaded");

            // The source has to be bound before the loader starts; the wait on the next line means
            // that Load returns only after the loader has finished.
            Solo<IBattleAssetSource>.Bind(new FolderAssetSource(content));
            BattleAssetLoader.InitASync().GetAwaiter().GetResult();
            Field = BattleFieldRule.Read(File.ReadAllText(Path.Combine(content, "Assets/BuildSource/Battle/BattleBox/BattleTest_BattleBox.yaml"))).ToCells();
            loaded = content;
        }
    }
}
