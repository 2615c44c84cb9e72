using KXFrameWork.XLS2XML;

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

/// <summary>What an exception tells an author: what is wrong and where, not the way it took.</summary>
internal static class Problems
{
    public static IEnumerable<string> Of(Exception e) => e switch
    {
        AggregateException all => all.Flatten().InnerExceptions.SelectMany(Of).Distinct(),
        { InnerException: null } or InvalidDataException or BeanLoaderException => [e.Message],
        { InnerException: { } inner } when e.Message.StartsWithG("转换异常") => Of(inner),
        { InnerException: { } inner } => Of(inner).Prepend(e.Message),
    };
}
