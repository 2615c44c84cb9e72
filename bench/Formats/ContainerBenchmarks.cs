/*
 * Packs 50 million bytes of generated rows once, then times three ways to unpack them: the
 * platform's zlib stream, two chained streams read in pieces, and one call that returns an array.
 */
using System.IO.Compression;
using System.Text;

namespace Formats.Bench;

/// <summary>Unpack 50 MB of packed rows, against the platform's zlib stream alone.</summary>
[MemoryDiagnoser]
public class ContainerBenchmarks : IHasTDESLocalKey
{
    private const int Size = 50_000_000;

    private byte[] packed = [];
    private byte[] zlib = [];
    private readonly byte[] piece = new byte[32_768];

    public string Key => "bench";

    [GlobalSetup]
    public void Pack()
    {
        // This object supplies the key, so it is bound before anything is packed.
        Solo<IHasTDESLocalKey>.Bind(this);
        var random = new Random(1);
        var rows = new StringBuilder();
        // The last row may go past Size, and the cut below then breaks it off. ASCII makes one
        // byte of each character.
        while (rows.Length < Size)
            rows.Append($"<Hero id=\"{random.Next()}\" name=\"{random.Next(5000)}\" level=\"{random.Next(60)}\" cards=\"{random.Next(900)},{random.Next(900)}\"/>");
        var data = Encoding.ASCII.GetBytes(rows.ToString(0, Size));
        packed = KXPackToolEx.DeflateZip_EasyDes(data);
        // ZLibStream needs the zlib header first, so the 46 bytes before it are left out.
        zlib = KXPackTool.DeflateZip(data)[46..];
    }

    [Benchmark(Baseline = true)]
    public int Platform() => Read(new ZLibStream(new MemoryStream(zlib), CompressionMode.Decompress));

    [Benchmark]
    public int WhileReading() => Read(new DeKXIconzipStream(new DeEasyDesStream(new MemoryStream(packed))));

    [Benchmark]
    public byte[] IntoAnArray() => KXPackToolEx.AutoDeFile(packed, static _ => { })!;

    /// <summary>As loaders do, a piece at a time.</summary>
    private int Read(Stream content)
    {
        using (content)
        {
            var sum = 0;
            // A stream may return less than was asked for, and only zero means the end.
            while (content.Read(piece) is > 0 and var count)
                sum += count;
            return sum;
        }
    }
}
