/*
 * Finds which test case is due, builds the patch bundle for it, and later compares what the game
 * has with the server's list. PrepareFakeHotPatch has to run before CheckAfterHotPatched on the
 * same object, since Prepare stores currentCase and caseUrl and Check reads both. The number of
 * the last passed case lies in a file, so the sequence goes on over restarts. Failures come back
 * as messages through the callback, and Run carries the results from tasks into coroutines.
 */
using System.Collections;
using System.Security.Cryptography;
using Booter;
using Corvane.ResourceManager;
using KXProtoBuf;
using MLib.Files;

namespace Corvane.ResourceLoader.Tests;

/// <summary>
/// Tries updates in an installed game: each start takes the next case that a test server lists, has the game download it
/// as any other update, and looks whether all of it arrived.
/// </summary>
/// <param name="baseUrl">What the addresses of all cases begin with.</param>
public sealed class HotPatchTestInApp(string baseUrl) : IHotPatchSelfTest
{
    private const string Index = "index.txt", PatchesTxt = "ios&android_patches.txt";
    private const string GameVesionXMLHead = "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\r\n<gameversions>\r\n    <gameversion v = \"0.1\" >\r\n";
    private const string GameVesionXMLTail = "    </gameversion>\r\n</gameversions>";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("HotPatch");

    private static readonly string[] contents =
    [
        "劝君莫惜金缕衣，\r\n劝君惜取少年时。\r\n花开堪折直须折，\r\n莫待无花空折枝。",
        "十步杀一人，\r\n千里不留行。\r\n事了拂衣去，\r\n深藏身与名。",
    ];

    private int currentCase;
    private string caseUrl = "";

    /// <summary>The number of the last case that passed.</summary>
    public static string LastHotPatchTestCase => KXAppEngine.InTemp("_lasthotpatchTestCase.bin");

    /// <summary>With the server that the settings name for "normal" and for other modes.</summary>
    public static HotPatchTestInApp ForMode(string mode) =>
        new(AppConfigLoader.SafeLoadAppConfig(mode == "normal" ? "HotPatchTest.NormalURL" : "HotPatchTest.ErrorURL", "")!);

    /// <summary>
    /// The work starts with this call, but onCompleted is called only if somebody steps through the
    /// enumerator.
    /// </summary>
    public IEnumerator PrepareFakeHotPatch(Action<IPatchBundle?, string> onCompleted) => Run(Prepare(), onCompleted);
    public IEnumerator CheckAfterHotPatched(Action<bool, string> callback) => Run(Check(), callback);

    /// <summary>Whatever happens, somebody waits for the answer.</summary>
    private static IEnumerator Run<T>(Task<(T, string)> work, Action<T, string> onCompleted)
    {
        // Polling keeps onCompleted in the coroutine, not on a thread of the task.
        while (!work.IsCompleted)
            yield return null;
        // Prepare and Check turn their exceptions into results, so reading Result does not throw
        // for a failed test.
        var (result, message) = work.Result;
        onCompleted(result, message);
    }

    private async Task<(IPatchBundle?, string)> Prepare()
    {
        try
        {
            if (await Download(baseUrl + Index, Text) is not { } index)
                return (null, "测试无法进行：无法取得索引文件。");
            // A line end of \r\n leaves an empty piece between its two characters, which must not
            // count as a case.
            var cases = index.Split('\r', '\n').Where(static line => line.Visible()).ToList();
            if (cases.Count == 0)
                return (null, "测试无法进行，索引文件内容为空");
            currentCase = Next(cases.Count);
            // The parts are joined without a separator, so the base address and each line of the
            // index have to end with their own slash.
            caseUrl = baseUrl + cases[currentCase];
            if (await Download(caseUrl + PatchesTxt, Text) is not { } list)
                return (null, "测试无法进行：无法取得 {0}。".f(PatchesTxt));
            // The server's list is a fragment of XML without a root; head and tail make it a whole
            // document with a single game version, whose patches are then taken.
            var xml = GameVesionXMLHead + list + GameVesionXMLTail;
            if (Helper.DeserializeXML<GameVersions>(xml)?.gameVersions.FirstOrDefault()?.patches is not { } bundle)
                return (null, "测试无法进行：{0} 没有内容。".f(PatchesTxt));
            // The text changes with the case: cases 0 and 2 get the first, cases 1 and 3 the
            // second.
            bundle.content = contents[currentCase % contents.Length];
            return (bundle, "测试所用的GameVersion生成完毕");
        }
        catch (Exception e)
        {
            logger.Error(e, "测试无法进行");
            return (null, "测试无法进行：" + e.Message);
        }
    }

    private async Task<(bool, string)> Check()
    {
        try
        {
            var url = caseUrl + KXEngineEnv.CurrentBuildTarget + "_patches.bin";
            if (await Download(url, Bytes) is not { } list)
                return (false, "测试无法进行：无法取得 {0}。".f(url));
            if (Read(list, url) is not { } expected)
                return (false, "测试无法进行：无法反序列化服务端的MD5Dict。");
            if (CheckResult(expected) is { } problem)
            {
                logger.Error("{0}", problem);
                return (false, problem);
            }
            // Written after a pass alone, so a case that fails is tried again at the next start.
            currentCase.ToString(System.Globalization.CultureInfo.InvariantCulture).SaveToFile(LastHotPatchTestCase);
            return (true, "自测通过");
        }
        catch (Exception e)
        {
            logger.Error(e, "测试无法进行");
            return (false, "测试无法进行：" + e.Message);
        }
    }

    /// <summary>All that came is what the server lists, and so is all that the game loads.</summary>
    /// <param name="md5DictShould">By the names of files, in small letters.</param>
    /// <returns>What is wrong, or null.</returns>
    private static string? CheckResult(Dictionary<string, string> md5DictShould)
    {
        // A missing folder counts as one without files; then the check of what the game loads
        // decides alone.
        var arrived = Directory.Exists(KXEngineEnv.HotPatchFolder) ? Directory.GetFiles(KXEngineEnv.HotPatchFolder) : [];
        foreach (var file in arrived.Where(static one => !one.EndsWith(".md5", StringComparison.OrdinalIgnoreCase)))
        {
            var name = Path.GetFileName(file);
            // The lookup is in small letters, so a key with a capital letter would not be found
            // and its file would be reported as one too many.
            if (!md5DictShould.TryGetValue(name.ToLowerInvariant(), out var expected))
                return "自测错误。本地多了 {0}".f(name);
            // The comparison heeds the case of letters. CheckLoaded holds the same listed value
            // against Convert.ToHexString, which writes capitals, so the list needs its hashes in
            // capitals.
            if (Helper.CalculateMD5(file) is var found && found == expected)
                continue;
            logger.Error("自测错误。{0} 和服务端不一致：[{1}]VS[{2}]。", name, found, expected);
            return "自测错误。{0} 和服务端不一致。".f(name);
        }
        // The loop finds files that are unknown or differ, but not listed files that are absent
        // from the folder; loading each listed name covers those. The query is lazy and stops at
        // the first problem.
        return md5DictShould.Select(static one => CheckLoaded(one.Key, one.Value)).FirstOrDefault(static one => one is not null);
    }

    /// <inheritdoc cref="CheckResult"/>
    private static string? CheckLoaded(string abName, string shouldMD5)
    {
        if (BinaryResourceLoader.LoadBinary(ABNameToResourceKey(abName), errorLog: false) is not { } bytes)
            return "自测错误。客户端无法读取 [{0}]".f(abName);
        if (Convert.ToHexString(MD5.HashData(bytes)) is var found && found == shouldMD5)
            return null;
        logger.Error("自测错误。{0}加载的和期望不一致：[{1}]VS[{2}]。", abName, found, shouldMD5);
        return "自测错误。{0}加载的期望的不一致。".f(abName);
    }

    private static string ABNameToResourceKey(string abName) => "Assets/StreamingAssets/" + abName;

    /// <summary>The one after the last that passed, or the first.</summary>
    private static int Next(int count)
    {
        // In the editor, a file of this name in the configuration folder holds the test at case 0,
        // whatever passed before.
        if (KXEngineEnv.IsEditor && File.Exists(KXEngineEnv.ConfigPath.Sub("hotpatch_test_fixed_case")))
        {
            logger.Warn("当前测试配置为固定的用例。");
            return 0;
        }
        // With three cases, a stored 0 leads to 1, and a stored 2 gives 3, which is out of range,
        // so the round starts again at 0. Text that is no number is read as 0 and leads to case 1.
        // The test for next > 0 also catches negative numbers.
        return !File.Exists(LastHotPatchTestCase) ? 0
            : (int.TryParse(File.ReadAllText(LastHotPatchTestCase), out var last) ? last : 0) + 1 is var next && next > 0 && next < count ? next : 0;
    }

    private static Dictionary<string, string>? Read(byte[] list, string url)
    {
        try
        {
            // A list that yields null becomes an empty dictionary, so null is left to mean that
            // reading failed.
            return DirectProtoBufTools.Deserialize<Dictionary<string, string>>(list) ?? [];
        }
        catch (Exception e)
        {
            logger.Error(e, "测试无法进行：无法反序列化 {0}。", url);
            return null;
        }
    }

    private static async Task<string> Text(string url) => await WebDownload.Text(url);

    private static async Task<byte[]> Bytes(string url)
    {
        using var client = new HttpClient(HttpHandlers.Create());
        return await client.GetByteArrayAsync(new Uri(url));
    }

    /// <summary>
    /// Failure comes back as null, which is why T must be a class; callers turn it into their own
    /// message. An empty text is a success here, and Prepare deals with an empty index itself.
    /// </summary>
    private static async Task<T?> Download<T>(string url, Func<string, Task<T>> download) where T : class
    {
        try
        {
            return await download(url);
        }
        catch (Exception e)
        {
            logger.Error("测试无法进行：无法取得 [{0}] [{1}]", url, e.Message);
            return null;
        }
    }
}
