/*
 * Checks what the platform layer derives from its host: device id, target platform, main thread
 * and parsed network end points. The tests install a FakeHost, change its values or the option
 * files, and read the static properties again.
 */
namespace Base.Tests.Platform;

public sealed class PlatformTests
{
    [Fact]
    public void A_device_that_tells_nothing_keeps_an_id_of_its_own() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        host.DeviceIdLong = IMLibSupport.DeviceIdLongDefault;
        var id = PlatformAware.DeviceId;
        Assert.Equal(32, id.Length);
        // The generated id is stored as an option file, which is what makes the next read return
        // the same one.
        Assert.Equal(id, File.ReadAllText(KXRuntimeOptions.FilePath("DeviceId.txt")));
        Assert.Equal(id, PlatformAware.DeviceId);

        File.WriteAllText(KXRuntimeOptions.FilePath("DeviceId.txt"), "abc");
        // The edited file shows at once, so the id is read from it again and not kept in memory.
        Assert.Equal("abc", PlatformAware.DeviceId);
        KXRuntimeOptions.UnSet("DeviceId.txt");
        host.DeviceIdLong = "a";
        Assert.Equal("a".MD5ShortG(), PlatformAware.DeviceId);
    });

    [Fact]
    public void An_editor_for_a_device_isn_t_that_device() => FreshBase.Run(static () =>
    {
        new FakeHost { TargetPlatform = PlatformKind.Android, IsEditor = true }.Use();
        Assert.Equal("android", PlatformAware.GetCurrentTargetPlatformStr());
        // Target and running platform differ: an editor targeting Android reports "android" but
        // doesn't count as running on it.
        Assert.False(PlatformAware.IsRunningInAndroid);
        Assert.True(PlatformAware.IsEditorOrTargetWindowsPlayer);
        Assert.True(PlayStatusHelper.Playing);
    });

    [Fact]
    public void The_main_thread_is_the_one_recorded_last() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        var before = PlatformAware.MainThreadID;
        PlatformAware.ResetMainThreadId();
        // Recording the same thread again is no change and writes no line.
        Assert.Empty(host.Lines);
        var other = new Thread(PlatformAware.ResetMainThreadId);
        other.Start();
        other.Join();
        // The worker is now the recorded main thread, which turns the test's own thread into a
        // background one.
        Assert.True(PlatformAware.InBKThread);
        Assert.Equal([$"out 主线程ID变化 [{before:000}]>[{other.ManagedThreadId:000}]"], host.Lines);
    });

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

    [Fact]
    public void A_text_without_a_port_is_no_end_point() =>
        Assert.Throws<FormatException>(() => NetFacts.CreateIPEndPoint("10.0.0.1", noThrow: true));
}
