/*
 * Checks the version label on the screen: it stays empty while nothing special is known, then
 * shows the base version and each added mark, joined by bars. The marks live in static state, so
 * KXSpecialVersionInfo is reset before and after the test.
 */
namespace QinglanValley.Tests;

public sealed class LabelTests : IDisposable
{
    private readonly World world = new();

    public LabelTests()
    {
        PlatformAware.ResetMainThreadId();
        // A server that some other test started may have left its mark.
        KXSpecialVersionInfo.Reset();
    }

    public void Dispose()
    {
        KXSpecialVersionInfo.Reset();
        world.Dispose();
    }

    [Fact]
    public void Only_what_is_special_is_shown()
    {
        SpecialVersionBooter.Fill();
        SpecialVersionBooter.ShowIf();
        Assert.Equal("", ScreenLabel.Instance.Message);

        SpecialVersionBooter.AddAndShow("FTP2121");
        SpecialVersionBooter.AddAndShow("DEV");
        Assert.Equal($"{KXBasic.KXVersion}|FTP2121|DEV", ScreenLabel.Instance.Message);
        // Marks are removed by how they begin, so FTP takes FTP2121 away.
        SpecialVersionBooter.RemoveStartAndShow("FTP");
        Assert.Equal($"{KXBasic.KXVersion}|DEV", ScreenLabel.Instance.Message);
    }
}
