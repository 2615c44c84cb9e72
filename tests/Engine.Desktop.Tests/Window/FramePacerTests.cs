namespace Engine.Desktop.Tests.Window;

public sealed class FramePacerTests
{
    /// <summary>A frame's work and the display's wait for its next picture, in milliseconds; then the frames of a second.</summary>
    [Theory]
    [InlineData(4, 0, 60)]
    [InlineData(25, 0, 40)]
    [InlineData(4, 16.7, 60)]
    [InlineData(4, 16.2, 62)]
    public void Frames_come_at_an_even_rate(double work, double display, int frames)
    {
        var pacer = new FramePacer();
        double now = 5;
        for (var i = 0; i < 10; i++)
            Next();
        var start = now;
        var count = 0;
        for (; now < start + 1; count++)
            Next();
        Assert.InRange(count, frames - 1, frames + 1);

        void Next()
        {
            now += work / 1000;
            if (display > 0)
                now = Math.Ceiling(now / display * 1000 + 1e-6) * display / 1000;
            now += pacer.Wait(now, 1 / 60.0, isHeld: display > 0);
        }
    }
}
