namespace KXFrameWork.Interface.IOC;

/// <summary>The one progress bar of a tool.</summary>
public interface IKXProgressBar
{
    void DisplayProgressBar(string info);

    /// <param name="progress">From 0 to 1.</param>
    void DisplayProgressBar(string title, string info, float progress);

    void ClearProgressBar();
}
