using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Keeps the pictures of letters that were drawn lately, in pages that texts draw from. A page is divided into rows of
/// equal cells; what wasn't used for the longest time makes room once there are <see cref="PagesToKeep"/> pages.
/// </summary>
public sealed class GlyphAtlas
{
    private const int PageSize = 1024;
    private const int MaxPixels = 400;
    private const int FramesToKeep = 120;
    private const uint Nothing = 0x00FFFFFF;

    private readonly Dictionary<GlyphKey, Glyph> known = [];
    private readonly List<Page> pages = [];
    private readonly Dictionary<int, List<Row>> rows = [];
    private readonly GlyphPicture picture = new();
    private int frame;
    private float left = float.PositiveInfinity;

    /// <summary>
    /// What new letters may cost each frame after the first, in milliseconds of a usual machine; the others appear in the
    /// next frames. So text never holds up the game, and the same frames show the same letters everywhere.
    /// </summary>
    public float TimePerFrame { get; set; } = 3;

    public int PagesToKeep { get; set; } = 12;

    internal int Count => known.Count;
    internal int Pages => pages.Count;

    internal void BeginFrame()
    {
        if (frame++ > 0)
            left = TimePerFrame;
    }

    /// <summary>Marks a letter as used in this frame.</summary>
    internal void Use(Glyph glyph) => glyph.LastUsed = frame;

    /// <summary>Null when this frame has drawn enough new letters. Very large ones come smaller than asked for: see their key.</summary>
    internal Glyph? Get(Font font, int sign, float pixels, float pen)
    {
        var shrink = MathF.Min(1, MaxPixels / pixels);
        var key = new GlyphKey(font, sign, Math.Max(1, (int)MathF.Round(pixels * shrink * 4)), (int)MathF.Round(pen * shrink * 4));
        if (known.TryGetValue(key, out var glyph))
        {
            glyph.LastUsed = frame;
            return glyph;
        }
        if (left <= 0)
            return null;
        glyph = new(key) { LastUsed = frame };
        picture.Draw(key);
        left -= 0.02f + picture.Width * picture.Height * (key.Pen > 0 ? 4e-5f : 5e-6f);
        if (picture.Width > 0)
            Place(glyph);
        known.Add(key, glyph);
        return glyph;
    }

    private void Place(Glyph glyph)
    {
        (glyph.Width, glyph.Height, glyph.Left, glyph.Top) = (picture.Width, picture.Height, picture.Left, picture.Top);
        // An empty line around each letter keeps its neighbours out of stretched ones.
        var (row, cell) = FreeCell(RoundUp(Math.Max(picture.Width, picture.Height) + 2));
        row.Cells[cell] = glyph;
        (glyph.X, glyph.Y) = (cell * row.CellSize + 1, row.Y + 1);
        (glyph.Page, glyph.PageNumber) = (row.Page.Texture, row.Page.Number);

        var pixels = MemoryMarshal.Cast<byte, uint>(glyph.Page.Pixels.AsSpan());
        for (var y = 0; y < row.CellSize; y++)
            pixels.Slice((row.Y + y) * PageSize + cell * row.CellSize, row.CellSize).Fill(Nothing);
        var coverage = picture.Coverage;
        for (var y = 0; y < glyph.Height; y++)
        {
            var line = pixels.Slice((glyph.Y + y) * PageSize + glyph.X, glyph.Width);
            for (var x = 0; x < line.Length; x++)
                line[x] = Nothing | (uint)coverage[y * glyph.Width + x] << 24;
        }
        glyph.Page.Changed(cell * row.CellSize, row.Y, row.CellSize, row.CellSize);
    }

    private (Row Row, int Cell) FreeCell(int size)
    {
        ref var same = ref CollectionsMarshal.GetValueRefOrAddDefault(rows, size, out _);
        same ??= [];
        // The newest row is the one with free cells, if any has.
        for (var i = same.Count - 1; i >= 0; i--)
        {
            if (same[i].Used < same[i].Cells.Length)
                return (same[i], same[i].Used++);
        }
        if (pages.Find(page => page.Filled + size <= PageSize) is { } roomy)
            return (AddRow(roomy, size), 0);
        if (pages.Count >= PagesToKeep)
        {
            if (Oldest(same) is { } old)
            {
                Drop(old.Row, old.Cell);
                return old;
            }
            if (OldestRow(size) is { } row)
            {
                for (var i = 0; i < row.Used; i++)
                    Drop(row, i);
                rows[row.CellSize].Remove(row);
                row.Divide(size);
                same.Add(row);
                row.Used = 1;
                return (row, 0);
            }
        }
        pages.Add(new(pages.Count));
        return (AddRow(pages[^1], size), 0);
    }

    private Row AddRow(Page page, int size)
    {
        var row = new Row(page, page.Filled, size);
        page.Filled += size;
        row.Used = 1;
        rows[size].Add(row);
        return row;
    }

    private (Row Row, int Cell)? Oldest(List<Row> among)
    {
        (Row, int)? oldest = null;
        var used = frame - FramesToKeep;
        foreach (var row in among)
        {
            for (var i = 0; i < row.Used; i++)
            {
                if (row.Cells[i].LastUsed < used)
                    (oldest, used) = ((row, i), row.Cells[i].LastUsed);
            }
        }
        return oldest;
    }

    /// <summary>A row of other cells that is high enough, not far too high, and that nobody used lately.</summary>
    private Row? OldestRow(int size)
    {
        Row? oldest = null;
        var used = frame - FramesToKeep;
        foreach (var (_, list) in rows)
        {
            foreach (var row in list)
            {
                if (row.Height < size || row.Height > size * 2)
                    continue;
                var newest = 0;
                for (var i = 0; i < row.Used; i++)
                    newest = Math.Max(newest, row.Cells[i].LastUsed);
                if (newest < used)
                    (oldest, used) = (row, newest);
            }
        }
        return oldest;
    }

    private void Drop(Row row, int cell)
    {
        var glyph = row.Cells[cell];
        glyph.IsGone = true;
        known.Remove(glyph.Key);
    }

    private static int RoundUp(int pixels)
    {
        var step = pixels <= 32 ? 4 : pixels <= 96 ? 8 : 32;
        return (pixels + step - 1) / step * step;
    }

    private sealed class Page
    {
        public readonly int Number;
        public readonly Texture Texture = new(PageSize, PageSize, new byte[PageSize * PageSize * 4]) { Name = "letters" };
        public int Filled;

        public Page(int number)
        {
            Number = number;
            MemoryMarshal.Cast<byte, uint>(Texture.Pixels.AsSpan()).Fill(Nothing);
        }
    }

    private sealed class Row(Page page, int y, int height)
    {
        public readonly Page Page = page;
        public readonly int Y = y;
        public readonly int Height = height;
        public int CellSize = height;
        public Glyph[] Cells = new Glyph[PageSize / height];
        public int Used;

        public void Divide(int size) => (CellSize, Cells) = (size, new Glyph[PageSize / size]);
    }
}
