/*
 * Checks HotPatchTestInApp, which works through the cases that a server lists in an index file and
 * keeps its progress in a file on disk. UpdateHost serves the index and, for each case, a patch
 * list and a serialized table of expected hashes. Start creates a new instance each time, as a
 * restarted app would, then runs its prepare step and, if that yields a bundle, its check.
 */
using System.Collections;
using System.Security.Cryptography;
using Corvane.ResourceLoader.Tests;
using Corvane.ResourceManager;
using KXProtoBuf;
using MLib.Files;
using Resources.Tests.Patches;

namespace Demos.Tests;

public sealed class HotPatchTests : DemoWorld
{
    private const string List = "<patches v=\"1\"><patch name=\"ui\" url=\"u\" md5=\"0\" platform=\"x\"/></patches>";

    private readonly UpdateHost host = new();

    [Fact]
    public void Each_start_tries_the_next_case_until_it_passes()
    {
        var ui = KXEngineEnv.InStreamingAssetsFolder("ui");
        ui.WriteAllBytes([1, 2, 3]);
        var right = Convert.ToHexString(MD5.HashData([1, 2, 3]));
        // Mixed line ends and an empty line must still give the three cases a, b and c.
        host.Serve("/t/index.txt", "a/\r\n\nb/\nc/\n");
        Serve("a", List, ("ui", right));
        Serve("b", "<patches", ("ui", right));
        // Without recorded progress the first start begins at case a.
        File.Delete(HotPatchTestInApp.LastHotPatchTestCase);

        Assert.Equal("自测通过", Start());
        // Case a has passed, so b is next, and its list is broken XML. Each failing start below
        // tries b again until it passes.
        Assert.StartsWith("测试无法进行", Start(), StringComparison.Ordinal);
        Serve("b", List, ("ui", right), ("lua", right));
        Assert.Equal("自测错误。客户端无法读取 [lua]", Start());
        Serve("b", List, ("ui", "0"));
        Assert.Equal("自测错误。ui加载的期望的不一致。", Start());
        // A file in the hot patch folder is compared with the server's hash too, and its name
        // differs from "ui" only in case. It has to be deleted before b can pass.
        var arrived = Path.Combine(KXEngineEnv.HotPatchFolder, "UI");
        arrived.WriteAllBytes([1, 2]);
        Assert.Equal("自测错误。UI 和服务端不一致。", Start());
        File.Delete(arrived);
        Serve("b", List, ("ui", right));
        Assert.Equal("自测通过", Start());
        Assert.StartsWith("测试无法进行", Start(), StringComparison.Ordinal);
        Serve("c", List, ("ui", right));
        Assert.Equal("自测通过", Start());
        // After c the turn comes back to a, the first case, so the progress file then reads 0.
        Assert.Equal("自测通过", Start());
        Assert.Equal("0", File.ReadAllText(HotPatchTestInApp.LastHotPatchTestCase));
        host.Dispose();
    }

    [Fact]
    public void Without_its_server_the_test_says_so()
    {
        host.Serve("/t/index.txt", "a/");
        File.Delete(HotPatchTestInApp.LastHotPatchTestCase);
        Assert.Equal("测试无法进行：无法取得 ios&android_patches.txt。", Start());
        host.Dispose();
        // With the host gone even the index is out of reach, so the message names an earlier step
        // than the one above.
        Assert.Equal("测试无法进行：无法取得索引文件。", Start());
    }

    [Fact]
    public void A_file_that_is_read_keeps_its_size()
    {
        ABFileCrashTest.Do();
        Assert.Equal(2, Lines.Count(static line => line.Contains("文件大小：[4096]", StringComparison.Ordinal)));
    }

    /// <summary>What the test says in the end.</summary>
    private string Start()
    {
        var test = new HotPatchTestInApp(host.Address + "/t/");
        var (bundle, said) = Run<IPatchBundle?>(test.PrepareFakeHotPatch);
        return bundle is null ? said : Run<bool>(test.CheckAfterHotPatched).Message;
    }

    /// <summary>
    /// Advances the routine by one MoveNext per frame until it ends. It must report exactly once: a
    /// second report throws here, and none makes reading the answer throw.
    /// </summary>
    private (T Result, string Message) Run<T>(Func<Action<T, string>, IEnumerator> step)
    {
        (T, string)? answer = null;
        var steps = step((result, message) => answer = answer is null ? (result, message) : throw new InvalidOperationException("twice"));
        Until(() => !steps.MoveNext());
        return answer!.Value;
    }

    private void Serve(string name, string list, params (string, string)[] files)
    {
        host.Serve($"/t/{name}/ios&android_patches.txt", list);
        // The hash table's name depends on the current build target, while the patch list has one
        // name for all.
        host.Serve($"/t/{name}/{KXEngineEnv.CurrentBuildTarget}_patches.bin", DirectProtoBufTools.Serialize(files.ToDictionary()));
    }
}
