using System.Globalization;
using MLib.Files;

namespace KXFrameWork.Common;

// What authoring tools prepare for a build.
public static partial class KXEngineEnv
{
    /// <summary>Keeps who builds now, where and when, as a text that comes with the program.</summary>
    public static void WriteCurrentBuildInfo()
    {
        ThrowInNotInEditor(nameof(WriteCurrentBuildInfo));
        var now = DateTime.Now;
        var info = string.Create(CultureInfo.InvariantCulture,
            $"Built by [{PlatformAware.SysUser}] from [{Path.GetFullPath(".")}] at [{now:yyyy-MM-dd HH:mm:ss.fff}] {now:MMdd-HHmm}");
        AdvBootLogger.Trace("{0}", info);
        BuildInfoFile.WriteAllText(info);
    }

    public static string ReadCurrentBuildInfo()
    {
        ThrowInNotInEditor(nameof(ReadCurrentBuildInfo));
        return BuildInfoFile.ExistsAsFile() ? BuildInfoFile.ReadAllText() : "NA";
    }

    /// <summary>Packs the names that servers use for methods and types, as far as they have changed.</summary>
    public static void WriteBasaltStringsToResource()
    {
        ThrowInNotInEditor(nameof(WriteBasaltStringsToResource));
        var cache = PlatformAware.InTemp("_BasaltStrings.bytes");
        if (!cache.ExistsAsFile())
            return;
        var bytes = File.ReadAllBytes(cache);
        var packed = ResourcesPath.Sub(BasaltStringsPBKey + ".bytes");
        if (packed.ExistsAsFile() && bytes.AsSpan().SequenceEqual(File.ReadAllBytes(packed)))
            return;
        DefaultLogger.One.Success("更新了BasaltString");
        packed.WriteAllBytes(bytes);
    }

    /// <summary>Makes the packed settings equal to the authored ones, and tells whether they weren't.</summary>
    public static bool MirrorConfigToResources()
    {
        ThrowInNotInEditor(nameof(MirrorConfigToResources));
        // Whoever wants to keep a setting but not ship it writes a 1 after its name.
        var authored = ConfigPath.GetTopFiles().Where(file => file.Extension == "" && !file.Name.EndsWith('1')).ToList();
        var packed = ResourcesPath.Sub(RuntimeConfigAssetsRoot).CreateDir();
        var names = authored.SelectMany(file => (string[])[file.Name + ".txt", file.Name + ".txt.meta"]).ToHashSet(StringComparer.Ordinal);
        var changed = false;
        foreach (var stale in packed.GetTopFiles().Where(file => !names.Contains(file.Name)))
        {
            stale.Delete();
            changed = true;
        }
        foreach (var file in authored)
        {
            var text = File.ReadAllText(file.FullName);
            var copy = packed.Sub(file.Name + ".txt");
            if (copy.ExistsAsFile() && File.ReadAllText(copy) == text)
                continue;
            copy.WriteAllText(text);
            changed = true;
        }
        return changed;
    }

    public static void ThrowInNotInEditor(string name) => Mini.ThrowIfFalse(IsEditor, "MW编程错误:{0}只能在Editor下运行", name);

    private static string BuildInfoFile => ResourcesPath.Sub(CurrentBuildSysInfoKey + ".txt");
}
