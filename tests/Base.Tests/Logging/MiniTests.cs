/*
 * Checks the static helpers of Mini: console logging with its switches and long format, checks
 * that throw, conversions, interlocked updates, layered dictionaries, and work on folders and
 * bytes. Logging tests read what a FakeHost recorded and run inside FreshBase.Run, because format
 * and switches are static. The folder tests work on real files below a temporary root that is made
 * and deleted for each case.
 */
using System.Text;
using System.Text.RegularExpressions;

namespace Base.Tests.Logging;

public sealed class MiniTests
{
    [Fact]
    public void Silenced_levels_write_nothing_and_spend_no_flag() => FreshBase.Run(static () =>
    {
        // The names are switches the host reports as set: two silence levels, the third makes
        // SuccessIf write a success line.
        var host = FakeHost.Use("Log_MiniInfo_Disabled", "Log_MiniWarn_Disabled", "Log_KXLow_Green");
        var told = false;
        Mini.Info("a");
        Mini.Gray("a");
        Mini.Warn(new Exception(), "a");
        Mini.InfoOnce(ref told, "a");
        Mini.ErrorOnce(ref told, "a");
        // A silenced call must leave the flag unset, or the message would be lost once the level
        // is turned on again.
        Assert.False(told);
        Assert.Empty(host.Lines);
        Mini.SuccessIf("b{0}", 1);
        Mini.Error(new Exception("x"), "c");
        // The cast picks the overload with an exception. Braces inside an argument are not
        // formatted a second time.
        Mini.Error((Exception?)null, "d {0}", "{1}");
        Assert.Equal(["success b1", "error c\r\nSystem.Exception: x", "error d {1}"], host.Lines);
    });

    [Fact]
    public void The_long_format_tells_when_and_where() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        Mini.LogFormat = Mini.LogFormatComplex;
        host.FrameCount = 120;
        Mini.Info("started");
        // A negative frame count drops the F part from the line, so one token is left between WARN
        // and the thread.
        host.FrameCount = -1;
        Mini.Warn("slow {5}", 1);
        var lines = host.Lines.ToList();
        Assert.Matches(new Regex(@"^info  INFO \d\d:\d\d:\d\d\.\d{3} F00120 @T\d{3,} started$"), lines[0]);
        // A format that cannot be filled gives two lines: first the FormatException as an error,
        // then the warning with its raw format and arguments.
        Assert.StartsWith("error System.FormatException", lines[1]);
        Assert.Matches(new Regex(@"^warn  WARN \S+ @T\d{3,} INNERERR: \[slow \{5\}\] \[1\]$"), lines[2]);
    });

    [Fact]
    public void Checks_throw_what_their_callers_catch()
    {
        // A condition that holds must not fail over a format that its arguments could not fill.
        Mini.ThrowIfFalse(true, "{9}", 1);
        Assert.Equal("a1", Assert.Throws<Exception>(() => Mini.ThrowIfFalse(false, "a{0}", 1)).Message);
        Assert.Equal("断言失败", Assert.Throws<AssertException>(() => Mini.Assert(false)).Message);
        Assert.Throws<Mini.KXNullReferenceException>(() => Mini.ThrowNullIf(null, "a"));
        Assert.Throws<DirectoryNotFoundException>(() => Mini.ThrowExceptionIfDirNotExist("/no such folder"));
    }

    [Fact]
    public async Task Work_that_should_fail_has_to()
    {
        var fails = Task.FromException(new TimeoutException("late"));
        // The callback judges the exception by text: a blank answer accepts it, any other becomes
        // the message of an AssertException after the memo. A faulted task can be awaited again,
        // so it serves several checks.
        await fails.Expect<TimeoutException>(e => e.Message == "late" ? " " : "wrong", "memo");
        var error = await Assert.ThrowsAsync<AssertException>(() => fails.Expect<TimeoutException>(_ => "wrong", "memo"));
        Assert.Equal("memo wrong", error.Message);
        Assert.IsType<TimeoutException>(error.InnerException);
        // An exception of another type comes through unchanged instead of being wrapped.
        await Assert.ThrowsAsync<TimeoutException>(() => fails.Expect2<ArgumentException>(null, "memo"));
        // Success is the failure here: a task that completes without the expected exception raises
        // an AssertException.
        error = await Assert.ThrowsAsync<AssertException>(() => Task.CompletedTask.Expect2<IOException>(null, "memo"));
        Assert.Equal("memo 期望[System.IO.IOException] 实际没有", error.Message);
    }

    [Fact]
    public void Values_are_converted_as_people_expect()
    {
        Assert.Equal(12, Mini.SmartConvert<int>("12"));
        // Halves go to the even neighbour, so 2.5 becomes 2 and 3.5 becomes 4.
        Assert.Equal((2, 4), (Mini.SmartConvert<int>(2.5f), Mini.SmartConvert<int>(3.5f)));
        Assert.Equal(0, Mini.SmartConvert<long>(null));
        Assert.Equal(1.5, Mini.SmartConvert<double>("1.5"));
        // Too large a number throws rather than being cut to its low bits.
        Assert.Throws<OverflowException>(() => Mini.SmartConvert<int>(long.MaxValue));
        Assert.Throws<InvalidCastException>(() => Mini.SmartConvert<Version>("1.2"));
        Assert.False(Mini.SmartEquals(double.NaN, double.NaN));
        // int.MinValue has no positive counterpart in an int, so simply negating it before taking
        // digits would break this case.
        Assert.Equal(["ff", "-1010", "0", "-2147483648"], [Mini.itoa(255, 16), Mini.itoa(-10, 2), Mini.itoa(0, 7), Mini.itoa(int.MinValue, 10)]);
        // Alpha is filled with FF, which makes the int negative; unchecked allows the cast back to
        // uint.
        Assert.Equal(0xFF010203, unchecked((uint)Mini.MakeArgb(1, 2, 3)));
        Assert.Equal((5u, 10u), (Mini.Bound(5, 1, 10), Mini.Bound(5, 20, 10)));
        Assert.Equal("012345678901", Mini.CreateRandomString(12));
    }

    [Fact]
    public void A_shared_maximum_only_rises()
    {
        var max = 7;
        // A smaller candidate leaves 7 in place. The tuple is evaluated left to right, so its
        // second item is read after the call.
        Assert.Equal((7, 7), (Mini.InterlockedMax(ref max, 5), max));
        Parallel.For(0, 10_000, i => Mini.InterlockedMax(ref max, i));
        Assert.Equal(9_999, max);
        var sum = 0;
        Parallel.For(0, 10_000, _ => Mini.InterlockedCombine(ref sum, v => v + 1));
        // Any update lost between threads would leave the sum below 10,000.
        Assert.Equal(10_000, sum);
    }

    [Fact]
    public void The_first_dictionary_that_has_the_key_answers()
    {
        // Order decides: "a" is in both and the earlier one answers 1, while "b" falls through to
        // the later one. A null entry is skipped.
        var both = new Mini.ReadOnlyMultiDict<string, int>(
            null, new Dictionary<string, int> { ["a"] = 1 }, new Dictionary<string, int> { ["a"] = 2, ["b"] = 3 });
        Assert.Equal((1, 3), (both["a"], both["b"]));
        Assert.Equal("字典里面没有这个KEY: [c]", Assert.Throws<KeyNotFoundException>(() => both["c"]).Message);
    }
}

public sealed class MiniFolderTests : IDisposable
{
    /// <summary>
    /// Made anew for each case, since xUnit creates an instance per case, so files of one test
    /// cannot disturb another.
    /// </summary>
    private readonly string root = Directory.CreateTempSubdirectory("base-tests").FullName;

    public void Dispose() => Directory.Delete(root, recursive: true);

    [Fact]
    public void A_folder_is_found_beside_one_above()
    {
        var deep = Directory.CreateDirectory(Path.Combine(root, "a", "b")).FullName;
        var wanted = Directory.CreateDirectory(Path.Combine(root, "wanted")).FullName;
        Assert.Equal(wanted, Mini.GetFolder(deep, "wanted"));
        // The ".../" prefix asks for the upward search that GetFolder does; a plain name is joined
        // to the start folder, found or not.
        Assert.Equal(wanted, Mini.SubOrSib(deep, ".../wanted"));
        Assert.Equal(Path.Combine(deep, "wanted"), Mini.SubOrSib(deep, "wanted"));
        Assert.Null(Mini.GetFolder(deep, "no such folder"));
        Assert.Equal("找不到目录[no such folder]", Assert.Throws<Exception>(() => Mini.GetFolderOrThrow(deep, "no such folder")).Message);
    }

    [Fact]
    public void Assets_are_told_by_folder_and_ending()
    {
        var top = Mini.CreateFolderExtCondition("Assets/UI", true, ".png", ".jpg");
        Assert.Equal([true, false, false, false], new[] { "Assets/UI/a.png", "Assets/UI/sub/a.png", "Assets/UIx/a.png", "Assets/UI/a.txt" }.Select(one => top(one)));
        // A trailing slash on the folder is accepted, and false lets subfolders match.
        Assert.True(Mini.CreateFolderExtCondition("Assets/UI/", false, ".png")("Assets/UI/sub/a.png"));
    }

    [Fact]
    public void Only_old_log_files_go()
    {
        var (old, young, other) = (Path.Combine(root, "old.log"), Path.Combine(root, "young.log"), Path.Combine(root, "old.txt"));
        foreach (var file in new[] { old, young, other })
            File.WriteAllText(file, "");
        // Four days is past the three-day limit; "young" keeps its fresh time. The .txt file gets
        // the same age to show that the ending matters too.
        File.SetLastWriteTimeUtc(old, DateTime.UtcNow.AddDays(-4));
        File.SetLastWriteTimeUtc(other, DateTime.UtcNow.AddDays(-4));
        Mini.ClearLogFile(root, TimeSpan.FromDays(3));
        Assert.Equal([false, true, true], new[] { old, young, other }.Select(File.Exists));
        Mini.ClearLogFile(Path.Combine(root, "missing"), TimeSpan.Zero);
    }

    [Fact]
    public void A_copied_folder_keeps_what_was_there()
    {
        var (from, to) = (Path.Combine(root, "from"), Path.Combine(root, "to"));
        Directory.CreateDirectory(Path.Combine(from, "sub"));
        Directory.CreateDirectory(to);
        File.WriteAllText(Path.Combine(from, "a"), "new");
        File.WriteAllText(Path.Combine(from, "sub", "b"), "b");
        File.WriteAllText(Path.Combine(to, "a"), "old");
        // The target already exists, so the two trees are merged and the file "a" on both sides
        // keeps its old text.
        Mini.DirectoryCopy(from, to, copySubDirs: true, overWrite: false);
        Assert.Equal(("old", "b"), (File.ReadAllText(Path.Combine(to, "a")), File.ReadAllText(Path.Combine(to, "sub", "b"))));
        Mini.DirectoryCopy(from, to, copySubDirs: false, overWrite: true);
        Assert.Equal("new", File.ReadAllText(Path.Combine(to, "a")));
    }

    [Theory]
    [InlineData("a b&c", "a+b%26c")]
    [InlineData("契~", "%e5%a5%91%7e")]
    [InlineData("Az09!()*-._", "Az09!()*-._")]
    [InlineData("", "")]
    public void Bytes_are_escaped_for_forms(string text, string expected)
    {
        var bytes = Encoding.UTF8.GetBytes("x" + text);
        var escaped = Mini.UrlEncode("test", bytes, 1, bytes.Length - 1);
        // Space turns into a plus, and other escaped bytes into lowercase hex, one group per UTF-8
        // byte: 契 is three bytes and gives %e5%a5%91.
        Assert.Equal(expected, Encoding.UTF8.GetString(escaped.Data.AsSpan(0, escaped.Size)));
        escaped.Dispose();
        // The name given to Assert.Throws is compared with ParamName, so the wrong argument being
        // blamed fails too.
        Assert.Throws<ArgumentOutOfRangeException>("count", () => Mini.UrlEncode("test", bytes, 1, bytes.Length));
        Assert.Throws<ArgumentNullException>("bytes", () => Mini.UrlEncode("test", null, 0, 1));
    }
}
