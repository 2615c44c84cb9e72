/*
 * Takes the configuration tables through their whole life in one test: binding services, a load
 * that finds nothing, a load of the real rows, the choice among file versions and disposal. It is
 * one test because bindings, options and tables are static, and each stage builds on what the one
 * before left. Services are bound and the engine linked before ConfigTableConfigure.Do, and a
 * temporary folder serves as the source that the loader reads. CheckChoice comes after the checks
 * on rows, since it overwrites the file they were loaded from.
 */
using System.Reflection;
using KXFrameWork.ConfigTable.Rows;

namespace Beans.Tests;

/// <summary>The tables of the program, which there are once.</summary>
public class ConfigTableTests
{
    [Fact]
    public void The_game_loads_its_rows_from_the_shipped_file_and_reads_them()
    {
        TDES.LocalInstance.InitIfNot("tests");
        Dorrin.Boot(DorrinContext.Default);
        var files = Directory.CreateTempSubdirectory("tables");
        try
        {
            CT.EnableSubBeanIndex = true;
            PSolo<IKnowCTProtobufTypes>.Bind(KnowBaseBeanTypesImpl.Instance);
            PSolo<ICTArgs>.Bind(new Args());
            List<Type> services = [];
            // Must be set before Do, whose scan reports the service types to this list.
            ConfigTableHost.ScanService = services.Add;
            KXFrameWork.Dynamic.ConfigTableEngine.Link();
            ConfigTableConfigure.Do();
            Assert.Contains(typeof(BeanDictFacadeRuntime), services);
            Solo<IBinaryResourceLoader>.Bind(new FolderResourceLoader(files.FullName));
            Assert.False(ConfigTable.IsInited());
            Assert.Null(ConfigTable.Get<Hero>("shenqing"));

            // The folder is still empty. The load reports NULL_DATA and the self-test fails, yet
            // the table counts as initialised afterwards; the tuple runs InitSync before the
            // self-test.
            Assert.Equal((LoadStatus.NULL_DATA, "配置表自测失败"), (ConfigTable.InitSync(null), CTSelfTester.Do()));
            Assert.True(ConfigTable.IsInited());

            var folder = typeof(ConfigTableTests).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(data => data.Key == "Rows").Value!;
            var rows = RowFiles.Read(folder, KnowBaseBeanTypesImpl.Instance.GetBaseBeanAllTypesStrictlyOrderedNew());
            // The rows of all types go into one flat list, which is then packed under a file name
            // that the loader looks for.
            var plain = CT.Context.PBTools.SerializeBeanList([.. rows.Values.SelectMany(type => type.Values)], EncodingType.RAW).Rows;
            File.WriteAllBytes(Path.Combine(files.FullName, "listver_kxframework_cevalues.bytes"), KXPackToolEx.DeflateZip_EasyDes(plain));

            Assert.Equal(LoadStatus.OK, ConfigTable.ForceReSync(null, update: false));
            Assert.Contains("配置表自测通过", CTSelfTester.Do(), StringComparison.Ordinal);
            var area = ConfigTable.Get<InfiniteAreaBean>(1)!;
            // A floor inside its area and the floor found by its id must be one object, not two
            // equal ones.
            Assert.Same(area.Floors![0], ConfigTable.Get<InfiniteFloorBean>(area.Floors[0].Id));
            Assert.Equal(rows[typeof(Hero)].Keys, ConfigTable.GetAll<Hero>().Select(hero => hero.PK));

            foreach (var floor in area.Floors)
                Assert.Equal(floor.Id, InfiniteAreaBean.GetFloorId(1, floor.AreaIndex).ToString());
            // One past the last floor gives int.MaxValue instead of an exception.
            Assert.Equal(int.MaxValue, InfiniteAreaBean.GetFloorId(1, area.Floors.Length + 1));
            // The first step of a card takes the same, at whatever level it begins.
            foreach (var rare in (string[])["N", "R", "SR", "SSR"])
                Assert.Equal(
                    (GamecardUpgrade.GetByLevel(1)!.quantity, GamecardUpgrade.GetByLevel(4)!.quantity),
                    (Step(rare, 0), Step(rare, 3)));

            CheckChoice(files);

            ConfigTable.DisposeAndCreateNew();
            Assert.Equal((false, LoadStatus.NONE), (ConfigTable.IsInited(), ConfigTable.Status));
        }
        finally
        {
            files.Delete(true);
        }
    }

    /// <summary>
    /// What the step costs that lies the given number of levels above where the rarity begins.
    /// Number 0 is thus the first step for N as for SSR, and must match the row of level 1; number
    /// 3 matches level 4.
    /// </summary>
    private static int Step(string rare, int number) => new GamecardUpgrade { level = GamecardInitLevel.GetInitLevel(rare) + number }.CardNeed(rare);

    /// <summary>Of the versions that are there, the newest counts that no option leaves aside.</summary>
    private static void CheckChoice(DirectoryInfo files)
    {
        // Each file holds as many zero bytes as its prefix has letters: 8, 11, 10 and 14. As no
        // two lengths agree, the length alone tells which file was loaded.
        foreach (var version in (string[])["listver_", "listintern_", "listtrump_", "listtrumpfull_"])
            File.WriteAllBytes(Path.Combine(files.FullName, version + "kxframework_cevalues.bytes"), KXPackToolEx.DeflateZip_EasyDes(new byte[version.Length]));
        List<string> chosen = [Chosen()];
        // The options add up: each one set here stays on for the following choices. They are
        // static, so they are all put back before the assertion, which might throw.
        CTDataLoaderConfig.SkipListVerV4Full = true;
        chosen.Add(Chosen());
        CTDataLoaderConfig.SkipListVerV4 = true;
        chosen.Add(Chosen());
        CTDataLoaderConfig.UseV2IfExists = true;
        chosen.Add(Chosen());
        (CTDataLoaderConfig.SkipListVerV4Full, CTDataLoaderConfig.SkipListVerV4, CTDataLoaderConfig.UseV2IfExists) = (false, false, false);
        Assert.Equal(["listtrumpfull_", "listtrump_", "listintern_", "listver_"], chosen);

        static string Chosen()
        {
            using var stream = CTDataLoaderImpl.Instance.LoadConfigTableDataAsStreamListVer(out _, out _, out _, out _)!;
            using var read = new MemoryStream();
            stream.CopyTo(read);
            return new[] { "listver_", "listintern_", "listtrump_", "listtrumpfull_" }.Single(version => version.Length == read.Length);
        }
    }

    private sealed class Args : ICTArgs
    {
        public string? DesKey => null;
        public bool ConfigTableV2Mode => false;
        public string? ConfigTableXMLDumpFile => null;
        public bool EnableBeanDictRPCService => true;
    }
}
