namespace KXFrameWork.Interface.IOC;

/// <summary>A short text at the top of the screen. A new one takes the place of the old.</summary>
public interface IScreenlabel
{
    string Message { get; }

    /// <summary>Until the next.</summary>
    void Show(string msg, Color color);

    void Show(string msg, Color color, float howLong);

    /// <summary>Several times, all in seconds: <paramref name="delay"/> before the first, <paramref name="skipped"/> after each.</summary>
    void Show(string msg, Color color, int count, float delay, float howLong, float skipped);
}
