using MLib.Inner;

namespace KXFrameWork.Code;

public static partial class KXCodeBooterUtils
{
    /// <summary>Where the code that came with updates lies.</summary>
    public static class Paths
    {
        public static readonly string Options = KXAppEngine.PersistentDataPath + "/_KXRuntimeOptions";
        public static readonly string Options2 = KXAppEngine.PersistentDataPath + "/_KXRuntimeOptions2";

        /// <summary>Developers may choose another folder.</summary>
        public static readonly string HotRoot = ChosenFolder() ?? KXAppEngine.PersistentDataPath;

        public static readonly string AotMeta = HotRoot + "/CodeBooter/A.txt";
        public static readonly string Main = HotRoot + "/CodeBooter/M.txt";
        public static readonly string HotDll = HotRoot + "/CodeBooter/H.txt";
        public static readonly string StreamingAssets = HotRoot + "/StreamingAssets";

        /// <summary>Everything is there that a start needs.</summary>
        public static bool Check()
        {
            var missing = Array.Find([AotMeta, HotDll, Main], static file => !file.ExistsAsFile_())
                ?? (Directory.Exists(StreamingAssets) ? null : StreamingAssets);
            if (missing is not null)
                EngineConsole.Error("找不到 " + missing);
            return missing is null;
        }

        private static string? ChosenFolder() => Options2.Sub_("HotPatchFolder.txt") is var file && file.ExistsAsFile_() ? File.ReadLines(file).First() : null;
    }
}
