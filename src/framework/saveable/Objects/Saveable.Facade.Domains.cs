using System.Collections;
using MLib.FlexBuffers;

namespace KXFrameWork.SPojo;

public abstract partial class Saveable
{
    // For callers that name the domain each time. Without one it is the shared domain.
    public static partial class Facade
    {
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
