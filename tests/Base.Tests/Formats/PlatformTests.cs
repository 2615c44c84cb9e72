/*
 * Compares the version strings, the device description, the version marks and the progress bar of
 * the platform layer with exact texts. The marks and the current bar are static state, so the
 * tests that change them put them back with Reset or Set(null). Bar joins the calls it gets into
 * one string, so a single comparison checks both their content and their order.
 */
namespace Base.Tests.Formats;

public sealed class PlatformTests
{
    [Fact]
    public void Versions_have_a_line_for_each_part() => FreshBase.Run(static () =>
    {
        Solo<IKXPlatformSupport, KXPlatformSupportImpl>.Bind();
        Assert.Equal("MLib[KX 1.0 23-0420/HotFromDownLoad] CrossPlatform[2021-0512Tolvar多参数]", KXCommon.FullVersion);
        Assert.Equal(2, KXCommon.FullVersionML.Split("\r\n").Length);
        Assert.Equal("KX 1.0", KXCommon.KXShortVersion);
        Assert.Equal(("DeviceInfo_NA", "NA"), (KXCommon.GetDeviceInfo(), KXCommon.GetConnectionType()));
        Assert.Throws<NotSupportedException>(() => KXCommon.CreateProcessWaitExit(".", "a", ""));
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
        Assert.Equal("C|A|B", KXSpecialVersionInfo.Info);
        // Append put C in front, giving C|A|B. Now B becomes A2, and X, which is absent, leads to
        // D being added at the end. RemoveStart then drops both A and A2 by their prefix, so C|D
        // is left.
        KXSpecialVersionInfo.Replace("B", "A2");
        KXSpecialVersionInfo.Replace("X", "D");
        Assert.True(KXSpecialVersionInfo.RemoveStart("A"));
        Assert.Equal("C|D", KXSpecialVersionInfo.Info);
        KXSpecialVersionInfo.Reset();
    }

    [Fact]
    public void A_progress_bar_can_come_and_go()
    {
        var bar = new Bar();
        KXProgressBar.Set(bar);
        using (ProgressBarAutoHide.Get(0))
            KXProgressBar.SafeShow100Progress("打包");
        KXProgressBar.Set(null);
        // With no bar set this call goes nowhere, so nothing follows "clear;" in the record.
        KXProgressBar.Display("");
        Assert.Equal("打包 全部完成 1;clear;", bar.Shown);
    }

    private sealed class Bar : IKXProgressBar
    {
        public string Shown = "";

        public void DisplayProgressBar(string info) => Shown += info + ";";
        public void DisplayProgressBar(string title, string info, float progress) => Shown += $"{title} {info} {progress};";
        public void ClearProgressBar() => Shown += "clear;";
    }
}
