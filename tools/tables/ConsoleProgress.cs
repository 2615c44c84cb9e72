namespace Tables;

/// <summary>One line that says how far the work is. Nothing when the output goes to a file.</summary>
internal sealed class ConsoleProgress : IKXProgressBar
{
    private const int width = 100;

    private readonly bool shown = !Console.IsErrorRedirected;

    public void DisplayProgressBar(string info) => Show(info);
    public void DisplayProgressBar(string title, string info, float progress) => Show($"{progress,4:P0} {info}");
    public void ClearProgressBar() => Show("");

    private void Show(string text)
    {
        if (shown)
            Console.Error.Write($"\r{(text.Length > width ? text[..width] : text.PadRight(width))}\r");
    }
}
