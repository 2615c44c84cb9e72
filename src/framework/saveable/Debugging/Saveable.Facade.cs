using System.Collections;
using MLib.Files;
using MLib.FlexBuffers;

namespace KXFrameWork.SPojo;

public abstract partial class Saveable
{
    /// <summary>Finds out for developers whether data is as it should be.</summary>
    public static class Facade
    {
        /// <summary>Loads data and proves that nothing is missing, and that saving it gives the same again.</summary>
        public static T LoadRootAndSelfTestFetchAllSaveables<T>(Hashtable data, SPojoTypeContext typeContext) where T : Saveable
        {
            var domain = SPojoDomain<T>.CreateForSelfTest(typeContext, "SelfTest");
            var root = domain.LoadRoot(data) ?? throw new Exception("FetchAllSaveables测试失败");
            CheckFamily();
            Mini.ThrowIfTrue(domain.FullUpdate(root.Save()), "重复FullUpdate应该返回false");
            CheckFamily();
            Mini.Success("FetchAllSaveables测试通过");
            return root;

            void CheckFamily()
            {
                if (!domain.PojoStore!.SamePojos(root.EnumAllSaveables(ignoreNoPersistent: true)))
                    throw new Exception("FetchAllSaveables测试失败");
            }
        }

        /// <summary>How many objects two graphs share that should have nothing in common.</summary>
        /// <param name="mainFile">Gets all of the first graph when they do; as <paramref name="subFile"/> does of the second.</param>
        /// <param name="subInMain">Gets the names of those that are in both; as <paramref name="mainInsub"/> does.</param>
        /// <param name="alwaysSaveFull">Writes the graphs in any case.</param>
        public static int CheckOverlap(
            string mainName, Saveable main, string subName, Saveable sub,
            string? mainFile, string? subFile, string subInMain, string mainInsub, bool alwaysSaveFull)
        {
            var a = main.Save();
            if (a.ContainsKey(sub.SaveNameG!))
                throw new Exception("上层程序编写错误: 在调用CheckOverlap前，main和sub需要解锁");
            var b = sub.Save();
            var found = CheckARefB(mainName, a, subName, b, subInMain) + CheckARefB(subName, b, mainName, a, mainInsub);
            if (found == 0 && !alwaysSaveFull)
                return found;
            foreach (var (name, saved, file) in new[] { (mainName, a, mainFile), (subName, b, subFile) })
                if (!string.IsNullOrWhiteSpace(file))
                {
                    file.WriteAllText(QuillJSONV2Facade.ToJsonByV2(saved).IndentJsonG());
                    Mini.Info("[{0}]存储在[{1}]", name, file);
                }
            return found;
        }

        /// <summary>How many records of the second one the first one has too.</summary>
        /// <param name="file">Gets their names, if there are any.</param>
        public static int CheckARefB(string haName, Hashtable ha, string hbName, Hashtable hb, string file)
        {
            Mini.Info("开始检查[{0} {1}个]是否包含[{2} {3}个]", haName, ha.Count, hbName, hb.Count);
            var both = hb.Keys.Cast<string>().Where(ha.ContainsKey).ToList();
            if (both.Count == 0)
                return 0;
            File.WriteAllLines(file.CreateDirForFile(), both);
            Mini.Error("[{2}]中有对[{3}]的引用 [{0}个]，存入文件 {1}", both.Count, file, haName, hbName);
            return both.Count;
        }

        // For callers that name the domain each time. Without one it is the shared domain.

        public static T CreateRoot<T>(SPojoDomain? domain = null) where T : Saveable => CreateRoot<T>(false, false, domain);

        public static T CreateRoot<T>(bool initBind, bool partial, SPojoDomain? domain = null) where T : Saveable =>
            (domain ?? SPojoDomain.Shared).CreateRoot<T>(initBind, partial);

        public static T? LoadRoot<T>(IDictionary serverData, bool noInitBind, bool partial, SPojoDomain? domain = null) where T : Saveable =>
            (domain ?? SPojoDomain.Shared).LoadRoot<T>(serverData, noInitBind, partial);

        public static T? LoadRoot<T>(string file, bool noInitBind, bool partial, SPojoDomain? domain = null) where T : Saveable =>
            (domain ?? SPojoDomain.Shared).LoadRootFromFile<T>(file, noInitBind, partial);

        /// <inheritdoc cref="SPojoDomain.LoadRoot{T}(FlxVector, bool, bool)"/>
        public static (T? Root, string[] OrphanKeys) LoadRoot<T>(
            FlxVector serverData, bool noInitBind, bool partial, SPojoDomain? domain = null) where T : Saveable =>
            (domain ?? SPojoDomain.Shared).LoadRoot<T>(serverData, noInitBind, partial);

        public static Hashtable Save(Saveable saveable) => saveable.Save();
        public static Dictionary<string, Dictionary<string, string>> SaveV2(Saveable saveable) => saveable.SaveV2();

        /// <inheritdoc cref="Saveable.GenerateSubmit(IDictionary, bool)"/>
        public static void GenerateSubmit(Saveable pojo, Hashtable submitRoot, bool depth)
        {
            Mini.ThrowIfTrue(pojo.Domain.DisableSubmit, "当前项目禁用Submit");
            pojo.GenerateSubmit(submitRoot, depth);
        }

        /// <inheritdoc cref="Saveable.GenerateSubmit(IDictionary, bool)"/>
        public static void GenerateSubmit(Saveable pojo, Dictionary<string, Dictionary<string, string?>> submitRoot, bool depth) =>
            pojo.GenerateSubmit(submitRoot, depth);

        /// <summary>Disposes an object and all that it leads to, and empties its domain.</summary>
        public static void DisposeWholeFamily(Saveable root)
        {
            var (pojos, lists, domain) = (0, 0, root.Domain);
            root.Dispose(deep: true, ref pojos, ref lists);
            domain.Reset();
            logger.Info("SPojo被全部销毁：SPojo[{0}], List[{1}]", pojos, lists);
        }

        /// <summary>Empties the shared domain.</summary>
        public static void Reset(string reason) => SPojoDomain.Shared.Reset();
    }
}
