/*
 * Checks the platform facts, version texts, progress bar, runtime options and early log lines that
 * the base library offers before or without a real host. Most tests install a FakeHost or bind an
 * implementation through Solo, then read static members that look up the current state. Static
 * state that a test sets outside FreshBase.Run is put back by the test itself.
 */
namespace Base.Tests.Platform;

public sealed class PlatformTests
{
    [Fact]
    public void A_device_that_tells_nothing_keeps_an_id_of_its_own() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        // This value stands for a host that knows no id, which makes the library generate one and
        // write it to DeviceId.txt.
        host.DeviceIdLong = IMLibSupport.DeviceIdLongDefault;
        var id = PlatformAware.DeviceId;
        Assert.Equal(32, id.Length);
        Assert.Equal(id, File.ReadAllText(KXRuntimeOptions.FilePath("DeviceId.txt")));
        Assert.Equal(id, PlatformAware.DeviceId);

        File.WriteAllText(KXRuntimeOptions.FilePath("DeviceId.txt"), "abc");
        Assert.Equal("abc", PlatformAware.DeviceId);
        // With the file gone and a real host id present, the id becomes a hash of the host's
        // value.
        KXRuntimeOptions.UnSet("DeviceId.txt");
        host.DeviceIdLong = "a";
        Assert.Equal("a".MD5ShortG(), PlatformAware.DeviceId);
    });

    [Fact]
    public void An_editor_for_a_device_isn_t_that_device() => FreshBase.Run(static () =>
    {
        new FakeHost { TargetPlatform = PlatformKind.Android, IsEditor = true }.Use();
        Assert.Equal("android", PlatformAware.GetCurrentTargetPlatformStr());
        Assert.False(PlatformAware.IsRunningInAndroid);
        // The editor counts here whatever its target is, Android in this case.
        Assert.True(PlatformAware.IsEditorOrTargetWindowsPlayer);
        Assert.True(PlayStatusHelper.Playing);
    });

    [Fact]
    public void The_main_thread_is_the_one_recorded_last() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        // Read before the worker records itself, since the expected line shows the old and the new
        // id, each padded to three digits.
        var before = PlatformAware.MainThreadID;
        PlatformAware.ResetMainThreadId();
        Assert.Empty(host.Lines);
        var other = new Thread(PlatformAware.ResetMainThreadId);
        other.Start();
        other.Join();
        Assert.True(PlatformAware.InBKThread);
        Assert.Equal([$"out 主线程ID变化 [{before:000}]>[{other.ManagedThreadId:000}]"], host.Lines);
    });

    /// <summary>
    /// Rows with null cover a host that is no address, a port with a sign, and a port above 65535.
    /// They give null or a FormatException, depending on noThrow.
    /// </summary>
    [Theory]
    [InlineData("10.0.0.1:80", "10.0.0.1:80")]
    [InlineData("fe80::1:443", "[fe80::1]:443")]
    [InlineData("x:80", null)]
    [InlineData("10.0.0.1:+80", null)]
    [InlineData("10.0.0.1:70000", null)]
    public void End_points_are_read(string text, string? expected)
    {
        Assert.Equal(expected, NetFacts.CreateIPEndPoint(text, noThrow: true)?.ToString());
        if (expected is null)
            Assert.Throws<FormatException>(() => NetFacts.CreateIPEndPoint(text, noThrow: false));
    }

    /// <summary>
    /// noThrow covers bad parts only; a text without any colon throws regardless.
    /// </summary>
    [Fact]
    public void A_text_without_a_port_is_no_end_point() =>
        Assert.Throws<FormatException>(() => NetFacts.CreateIPEndPoint("10.0.0.1", noThrow: true));

    [Fact]
    public void Versions_have_a_line_for_each_part() => FreshBase.Run(static () =>
    {
        // The version texts below are read with this implementation bound, so the bind has to come
        // first.
        Solo<IKXPlatformSupport, KXPlatformSupportImpl>.Bind();
        Assert.Equal("MLib[KX 1.0 23-0420/HotFromDownLoad] CrossPlatform[2021-0512Tolvar多参数]", KXCommon.FullVersion);
        // The multi-line form puts each of its two parts on a line of its own, separated by CR LF.
        Assert.Equal(2, KXCommon.FullVersionML.Split("\r\n").Length);
        Assert.Equal("KX 1.0", KXCommon.KXShortVersion);
        Assert.Equal(("DeviceInfo_NA", "NA"), (KXCommon.GetDeviceInfo(), KXCommon.GetConnectionType()));
        Assert.Throws<NotSupportedException>(() => KXCommon.CreateProcessWaitExit(".", "a", ""));
        // Passes if it simply returns: with no shell bound, the call does nothing.
        WinShellHolder.OpenIf("a");
    });

    [Fact]
    public void A_device_in_one_line() => Assert.Equal(
        "GPU 4.0G显存 16.0G内存 CPU 8核 M Linux N id 设备信息",
        KXPlatformSupportImpl.Describe(new()
        {
            GraphicsName = "GPU", GraphicsMemoryMB = 4000, SystemMemoryMB = 15900, ProcessorType = "CPU", ProcessorCount = 8,
            Model = "M", OperatingSystem = "Linux", Name = "N", UniqueIdentifier = "id",
        }));

    [Fact]
    public void Marks_beside_the_version_come_once()
    {
        Assert.True(KXSpecialVersionInfo.Add("A") && KXSpecialVersionInfo.Add("B") && KXSpecialVersionInfo.Append("C"));
        Assert.False(KXSpecialVersionInfo.Add("A"));
        // Add puts a mark at the end, while Append puts it at the front, so C leads. The refused
        // second A leaves no trace.
        Assert.Equal("C|A|B", KXSpecialVersionInfo.Info);
        KXSpecialVersionInfo.Replace("B", "A2");
        // X isn't there to be replaced, so D is simply added; the marks are now C|A|A2|D.
        KXSpecialVersionInfo.Replace("X", "D");
        // Removes each mark that begins with A, here both A and A2.
        Assert.True(KXSpecialVersionInfo.RemoveStart("A"));
        Assert.Equal("C|D", KXSpecialVersionInfo.Info);
        // The marks are static and this test runs outside FreshBase.Run, so they are cleared for
        // whoever reads them next.
        KXSpecialVersionInfo.Reset();
    }

    [Fact]
    public void A_progress_bar_can_come_and_go()
    {
        var bar = new Bar();
        KXProgressBar.Set(bar);
        // Leaving the block hides the bar, which is where "clear;" comes from.
        using (ProgressBarAutoHide.Get(0))
            KXProgressBar.SafeShow100Progress("打包");
        KXProgressBar.Set(null);
        // Without a bar the call must be ignored; had it reached the old one, another ";" would be
        // in the text.
        KXProgressBar.Display("");
        Assert.Equal("打包 全部完成 1;clear;", bar.Shown);
    }

    /// <summary>
    /// Records its calls in one string, so that a single comparison checks both their content and
    /// their order.
    /// </summary>
    private sealed class Bar : IKXProgressBar
    {
        public string Shown = "";

        public void DisplayProgressBar(string info) => Shown += info + ";";
        public void DisplayProgressBar(string title, string info, float progress) => Shown += $"{title} {info} {progress};";
        public void ClearProgressBar() => Shown += "clear;";
    }
}

public sealed class RuntimeOptionsTests
{
    [Fact]
    public void Without_a_project_root_only_questions_with_a_default_are_answered() => FreshBase.Run(static () =>
    {
        var host = new FakeHost();
        host.Use();
        Assert.True(KXRuntimeOptions.Has("x", true));
        Assert.False(KXRuntimeOptions.Has("x", false));
        // Logging has to work even though the project root is still missing.
        Mini.Info("works");
        Assert.Null(PlatformAware.TempFolder);
        var error = Assert.Throws<Exception>(() => KXRuntimeOptions.Has("x"));
        Assert.Equal("MW程序编写错误，当前ProjectRoot没有被发现", error.Message);
        Assert.Single(host.Lines, one => one.Contains("ProjectRoot没有设置"));

        host.ProjectRoot = "/somewhere";
        // Now that a root is known, the missing file means false and the default no longer
        // matters. The root is looked up on each call, so setting it late is enough.
        Assert.False(KXRuntimeOptions.Has("x", true));
        Assert.Equal("/somewhere/_KXRuntimeOptions/x", KXRuntimeOptions.FilePath("x"));
        Assert.Equal("/somewhere/_KXTemp/y", PlatformAware.InTemp("y"));
    });

    [Fact]
    public void An_option_is_a_file_in_either_folder() => FreshBase.Run(static () =>
    {
        FakeHost.Use("first", "log_3");
        Assert.True(KXRuntimeOptions.Has("first"));
        Assert.True(KXRuntimeOptions.Has("log_{0}", 3));
        Assert.False(KXRuntimeOptions.UnSet("nowhere"));

        Directory.CreateDirectory(KXRuntimeOptions.FilePath2("folder"));
        // Only a file counts as an option; a folder of that name doesn't.
        Assert.False(KXRuntimeOptions.Has("folder"));

        File.WriteAllText(KXRuntimeOptions.FilePath2("second"), "text");
        Assert.Equal("text", KXRuntimeOptions.ReadOrDefault("second", "none"));
        Assert.True(KXRuntimeOptions.Set("second"));
        Assert.Equal("", KXRuntimeOptions.ReadOrDefault("second", "none"));
        Assert.True(KXRuntimeOptions.Set("/second", false));
        // No option of that name may be left in either folder, or the default wouldn't be
        // returned.
        Assert.Equal("none", KXRuntimeOptions.ReadOrDefault("second", "none"));
    });
}

public sealed class EarlyLineTests
{
    [Fact]
    public void Lines_reach_the_host_until_there_are_loggers() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        var logger = MLibMin.TryGetLogger("Booter");
        // The calls below are extension methods, which is why they can be made on null.
        Assert.Null(logger);
        logger.SafeInfo("{0}");
        logger.SafeError(new TimeoutException(), "failed");
        logger.SafeDebug("nobody");
        MLibMin.TraceOut = true;
        logger.SafeTrace("details");
        Assert.Equal(["info {0}", "error failed", "info details"], host.Lines);
    });
}
