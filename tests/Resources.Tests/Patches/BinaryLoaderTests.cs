using System.Text;
using MLib.Files;

namespace Resources.Tests.Patches;

public sealed class BinaryLoaderTests : UpdatedGame
{
    private const string Key = "Assets/StreamingAssets/words.bytes";

    private readonly bool manual = HotPatchTestConfig.ManualHotPatchEnabled;

    static BinaryLoaderTests() => Solo<IHasTDESLocalKey>.Bind(new ShippedFileKey(null));

    public override void Dispose()
    {
        (HotPatchTestConfig.ManualHotPatchEnabled, HotPatch.UnsafeHotPatch) = (manual, false);
        KXEngineEnv.StreamingAssetsPath.ClearDirectory();
        base.Dispose();
    }

    /// <summary>Where copies lie, what counts, and which copy is read.</summary>
    [Theory]
    [InlineData("", "", null)]
    [InlineData("packaged", "patches manual", "packaged")]
    [InlineData("packaged patched", "", "packaged")]
    [InlineData("packaged patched", "patches", "patched")]
    [InlineData("packaged patched manual", "patches", "patched")]
    [InlineData("packaged patched manual", "patches manual", "manual")]
    [InlineData("manual", "manual", "manual")]
    public void The_newest_copy_of_a_shipped_file_counts(string copies, string counts, string? read)
    {
        foreach (var copy in copies.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var folder = copy switch { "manual" => KXEngineEnv.ManualHotPatchFolder, "patched" => KXEngineEnv.HotPatchFolder, _ => KXEngineEnv.StreamingAssetsPath };
            folder.Sub("words.bytes").WriteAllBytes(KXPackToolEx.DeflateZip_EasyDes(Encoding.UTF8.GetBytes(copy)));
        }
        HotPatch.UnsafeHotPatch = counts.Contains("patches", StringComparison.Ordinal);
        HotPatchTestConfig.ManualHotPatchEnabled = counts.Contains("manual", StringComparison.Ordinal);

        Assert.Equal(read is not null, BinaryResourceLoader.IsAssetExistsInStreamingAssets(Key));
        Assert.Equal(BinaryResourceLoader.LoadBinary(Key, errorLog: false)?.Length ?? 0, BinaryResourceLoader.AssetSize(Key));
        using var content = BinaryResourceLoader.CreateStreamFromCEBinary(Key, out var sum);
        Assert.Equal(read, content is null ? null : new StreamReader(content).ReadToEnd());
        content?.Dispose();
        Assert.Equal(BinaryResourceLoader.GetAssetMD5(Key), sum?.GetHashAndReset());
        if (read is not null)
            Assert.Equal(read, Encoding.UTF8.GetString(BinaryResourceLoader.LoadCEBinary(Key)));
    }

    [Fact]
    public void The_sum_of_a_file_is_reckoned_again_when_it_has_changed()
    {
        var file = Folder.Sub("file");
        foreach (var (text, time) in (ReadOnlySpan<(string, int)>)[("one", 1), ("two", 2), ("three", 2)])
        {
            file.WriteAllText(text);
            File.SetLastWriteTimeUtc(file, DateTime.UnixEpoch.AddDays(time));
            Assert.Equal(Md5(text), HotPatch.GetMd5Cached(file), ignoreCase: true);
        }
        HotPatch.UpdateMd5Cache(file, "known");
        Assert.Equal("known", HotPatch.GetMd5Cached(file));
    }
}
