namespace Engine.Desktop;

/// <summary>Says how long to wait after a frame, so that they come at an even rate.</summary>
internal sealed class FramePacer
{
    private double last;

    /// <param name="now">Seconds on any clock.</param>
    /// <param name="interval">Seconds that a frame should take.</param>
    /// <param name="isHeld">
    /// Showing a picture waits for the display, so a frame that comes nearly on time is on time. Only where that wait
    /// fails to happen, as for a covered window, there is something left to wait for.
    /// </param>
    public double Wait(double now, double interval, bool isHeld)
    {
        var due = last + interval;
        if (now >= due - (isHeld ? interval * 0.2 : 0))
        {
            last = now;
            return 0;
        }
        last = due;
        return due - now;
    }
}
