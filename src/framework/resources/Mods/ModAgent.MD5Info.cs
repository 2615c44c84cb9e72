namespace Corvane.ResourceManager;

public sealed partial class ModAgent
{
    /// <summary>What a mod's files were when its author finished it. Stored as JSON beside them.</summary>
    public sealed class MD5Info
    {
        public string Memo => "此文件自动生成，请勿修改. This file is auto created, please do not modify.";
        public string? Version { get; set; }
        public string? QuickMD5 { get; set; }

        /// <summary>Null when only names and sizes were looked at.</summary>
        public string? MD5 { get; set; }

        public string? ModName { get; set; }
        public string? ModNameShowName { get; set; }
        public int ScanFiles { get; set; }
        public int FileCount { get; set; }
        public long FileSize { get; set; }
        public string[]? ExtraFiles { get; set; }
        public string? FileSizeS { get; set; }

        /// <summary>The folders that were listed; null for all.</summary>
        public string[]? Folders { get; set; }

        public string? BuildTime { get; set; }
        public string? BuildSysInfo { get; set; }
        public string? Author { get; set; }
        public string? BuildAppVersion { get; set; }

        public string? MD5Using(bool quickMode) => quickMode ? QuickMD5 : MD5;
    }
}
