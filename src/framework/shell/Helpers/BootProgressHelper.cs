using System.Globalization;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>Notes when each stage of a start was done.</summary>
public static class BootProgressHelper
{
    private static double _Begin;

    public sealed class Item
    {
        public string Memo { get; init; } = "";

        /// <summary>Milliseconds of <see cref="SharedG"/>.</summary>
        public double End { get; init; }

        /// <summary>The part of the whole, 0 to 1; known at the end.</summary>
        public double Progress { get; internal set; }
    }

    public static List<Item> Records { get; } = [];

    public static void Start()
    {
        _Begin = SharedG.TotalMilliseconds;
        Records.Clear();
    }

    /// <param name="memo">What is done.</param>
    /// <param name="end">Whether that was the last stage.</param>
    /// <param name="file">Gets the report at the end; null for none.</param>
    public static void Record(string memo, bool end = false, string? file = null)
    {
        var now = SharedG.TotalMilliseconds;
        // A stage may say in each frame that it goes on.
        if (Records is [.., { } last] && last.Memo == memo)
            Records.Remove(last);
        Records.Add(new() { Memo = memo, End = now });
        if (!end)
            return;
        var total = now - _Begin;
        foreach (var item in Records)
            item.Progress = (item.End - _Begin) / total;
        if (file.InVisible())
            return;
        using var report = new StreamWriter(file.CreateDirForFile());
        report.WriteLine(string.Create(CultureInfo.InvariantCulture, $"总耗时 {total}"));
        foreach (var item in Records)
            report.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{(item.End - _Begin) / 1000:N3} {item.Progress:N3} {item.Memo}"));
    }
}
