using MLib.Files;

namespace KXFrameWork.ConfigTable;

public static partial class ValueBundleHelper
{
    /// <summary>The files that are made of a values file: beside it as lists, and packed where shipped files go.</summary>
    public sealed class ValueFileNames(string valueFile, string ceValueFile)
    {
        public readonly string lv_ValueFile = Beside(valueFile, "listver_");
        public readonly string lv_ValueFileV3 = Beside(valueFile, "listintern_");
        public readonly string strLibV3 = TextsOf(valueFile, "listintern_");
        public readonly string lv_ValueFileV4 = Beside(valueFile, "listtrump_");
        public readonly string lv_ValueFileV4Full = Beside(valueFile, "listtrumpfull_");
        public readonly string strLibV4 = TextsOf(valueFile, "listtrump_");
        public readonly string lv_CEValue = Beside(ceValueFile, "listver_");
        public readonly string lv_CEValueV3 = Beside(ceValueFile, "listintern_");
        public readonly string lv_CEValueV4 = Beside(ceValueFile, "listtrump_");
        public readonly string lv_CEValueV4Full = Beside(ceValueFile, "listtrumpfull_");
        public readonly string extra_CEValueFile = valueFile.GetDir().Sub(ceValueFile.ShortName());
        public readonly string extra_LVCEValue = valueFile.GetDir().Sub("listver_" + ceValueFile.ShortName());

        public void DeleteAll()
        {
            foreach (var file in (string[])
                [lv_ValueFile, lv_ValueFileV3, strLibV3, lv_ValueFileV4, lv_ValueFileV4Full, strLibV4,
                    lv_CEValue, lv_CEValueV3, lv_CEValueV4, lv_CEValueV4Full, extra_CEValueFile, extra_LVCEValue])
                file.Delete();
        }

        private static string Beside(string file, string version) => file.GetDir().Sub(version + file.ShortName());

        /// <summary>Lists the texts that repeat, for people.</summary>
        private static string TextsOf(string file, string version) => file.GetDir().Sub($"{version}{file.NameWithoutExt()}_strlib.txt");
    }
}
