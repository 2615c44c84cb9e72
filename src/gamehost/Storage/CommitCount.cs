using System.Globalization;
using System.Text;

namespace GameHost.Storage;

/// <summary>How often the database was written, in a file beside it: so a damaged one can't pass over what it has lost.</summary>
internal sealed class CommitCount : IDisposable
{
    private readonly FileStream file;
    private long? last;

    public CommitCount(string path)
    {
        file = new(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.Read, bufferSize: 0);
        Span<byte> text = stackalloc byte[16];
        text = text[..file.ReadAtLeast(text, text.Length, throwOnEndOfStream: false)];
        last = long.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var known) ? known : null;
    }

    /// <summary>Null when nobody knows. It is set after the commit, so it never runs ahead of the database.</summary>
    public long? Last
    {
        get => last;
        set
        {
            last = value;
            try
            {
                file.Position = 0;
                file.Write(Encoding.ASCII.GetBytes($"{value:D16}"));
            }
            catch (IOException)
            {
                // The commit stands, and the next one is counted again.
            }
        }
    }

    public void Dispose() => file.Dispose();
}
