using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Keeps the pictures of letters that were drawn lately, in pages that texts draw from. A page is divided into rows of
/// equal cells; what wasn't used for the longest time makes room once there are <see cref="PagesToKeep"/> pages. Each page
/// brings all that its letters need, so that a new letter is no garbage.
/// </summary>
public sealed class GlyphAtlas
{
    private const int PageSize = 1024;
    private const int MaxPixels = 400;
    private const int FramesToKeep = 120;

    /// <summary>The room of a page, for letters of middle size.</summary>
    private const int LettersOfPage = 1500, RowsOfPage = 60;

    private readonly Dictionary<GlyphKey, Glyph> known = new(2 * LettersOfPage);
    private readonly Stack<Glyph> blank = new(LettersOfPage);
    private readonly Stack<Row> blankRows = new(RowsOfPage);
    private readonly List<Page> pages = [];
    private readonly Dictionary<int, List<Row>> rows = [];
    private readonly GlyphPicture picture = new();
    private int frame;
    private float left = float.PositiveInfinity;
    private bool isNew = true;

    public GlyphAtlas()
    {
        for (var size = RoundUp(1); size <= RoundUp(MaxPixels * 3 / 2); size = RoundUp(size + 1))
            rows.Add(size, new(8));
    }

    /// <summary>
    /// What new letters may cost each frame but the first, in milliseconds of a usual machine; the others appear in the
    /// next frames. So text never holds up the game, and the same frames show the same letters everywhere.
    /// </summary>
    public float TimePerFrame { get; set; } = 3;

    /// <summary>More are made only when what is seen at once needs them.</summary>
    public int PagesToKeep { get; set; } = 4;

    internal int Count => known.Count;
    internal int Pages => pages.Count;

    /// <summary>Makes room for new letters now, while nobody minds that it takes a moment.</summary>
    public void Prepare()
    {
        if (pages.Count < PagesToKeep && (pages.Count == 0 || pages[^1].Filled > PageSize / 2))
            AddPage();
        else
            Refill();
    }

    /// <summary>
    /// Begins with empty pages if there are more than to keep, at a moment when everything that is seen changes: rows of large letters
    /// leave room that no small ones take, so that pages would come and never go.
    /// </summary>
    public void Renew()
    {
        if (pages.Count <= PagesToKeep)
            return;
        foreach (var (_, glyph) in known)
            (glyph.IsGone, glyph.Page) = (true, null);
        known.Clear();
        pages.Clear();
        foreach (var (_, list) in rows)
            list.Clear();
        isNew = true;
    }

    internal void BeginFrame()
    {
        frame++;
        left = isNew ? float.PositiveInfinity : TimePerFrame;
        isNew = false;
    }

    /// <summary>Marks a letter as used in this frame.</summary>
    internal void Use(Glyph glyph) => glyph.LastUsed = frame;

    /// <summary>Null when this frame has drawn enough new letters. Very large ones come smaller than asked for: see their key.</summary>
    internal Glyph? Get(Font font, int sign, float pixels, float pen)
    {
        var shrink = MathF.Min(1, MaxPixels / pixels);
        // A pen that is wider than its letter leaves nothing of it.
        var key = new GlyphKey(font, sign, Math.Max(1, (int)MathF.Round(pixels * shrink * 4)), (int)MathF.Round(MathF.Min(pen, pixels) * shrink * 4));
        if (known.TryGetValue(key, out var glyph))
        {
            glyph.LastUsed = frame;
            return glyph;
        }
        if (left <= 0)
            return null;
        glyph = blank.TryPop(out var unused) ? unused : new();
        (glyph.Key, glyph.LastUsed) = (key, frame);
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
        (glyph.Cell, glyph.Before, row.Last) = (cell, row.Last, glyph);
        (glyph.X, glyph.Y) = (cell * row.CellSize + 1, row.Y + 1);
        (glyph.Page, glyph.PageNumber) = (row.Page.Texture, row.Page.Number);

        var pixels = glyph.Page.Pixels.AsSpan();
        for (var y = 0; y < row.CellSize; y++)
            pixels.Slice((row.Y + y) * PageSize + cell * row.CellSize, row.CellSize).Clear();
        for (var y = 0; y < glyph.Height; y++)
            picture.Coverage.Slice(y * glyph.Width, glyph.Width).CopyTo(pixels[((glyph.Y + y) * PageSize + glyph.X)..]);
        glyph.Page.Changed(cell * row.CellSize, row.Y, row.CellSize, row.CellSize);
    }

    private (Row Row, int Cell) FreeCell(int size)
    {
        ref var same = ref CollectionsMarshal.GetValueRefOrAddDefault(rows, size, out _);
        same ??= [];
        // The newest row is the one with free cells, if any has.
        for (var i = same.Count - 1; i >= 0; i--)
        {
            if (same[i].Used < PageSize / size)
                return (same[i], same[i].Used++);
        }
        foreach (var page in pages)
        {
            if (page.Filled + size <= PageSize)
                return (AddRow(page, size), 0);
        }
        if (pages.Count >= PagesToKeep)
        {
            if (Oldest(same) is var (full, old))
            {
                Drop(full, old);
                return (full, old.Cell);
            }
            if (OldestRow(size) is { } row)
            {
                while (row.Last is { } last)
                    Drop(row, last);
                rows[row.CellSize].Remove(row);
                same.Add(row);
                (row.CellSize, row.Used) = (size, 1);
                return (row, 0);
            }
        }
        AddPage();
        return (AddRow(pages[^1], size), 0);
    }

    private void AddPage()
    {
        pages.Add(new(pages.Count));
        Refill();
    }

    private void Refill()
    {
        while (blank.Count < LettersOfPage)
            blank.Push(new());
        while (blankRows.Count < RowsOfPage)
            blankRows.Push(new());
    }

    private Row AddRow(Page page, int size)
    {
        var row = blankRows.TryPop(out var unused) ? unused : new();
        (row.Page, row.Y, row.Height, row.CellSize, row.Used) = (page, page.Filled, size, size, 1);
        page.Filled += size;
        rows[size].Add(row);
        return row;
    }

    private (Row Row, Glyph Glyph)? Oldest(List<Row> among)
    {
        (Row, Glyph)? oldest = null;
        var used = frame - FramesToKeep;
        foreach (var row in among)
        {
            for (var glyph = row.Last; glyph is not null; glyph = glyph.Before)
            {
                if (glyph.LastUsed < used)
                    (oldest, used) = ((row, glyph), glyph.LastUsed);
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
                for (var glyph = row.Last; glyph is not null; glyph = glyph.Before)
                    newest = Math.Max(newest, glyph.LastUsed);
                if (newest < used)
                    (oldest, used) = (row, newest);
            }
        }
        return oldest;
    }

    /// <summary>Texts may still have it, so it isn't used for another letter.</summary>
    private void Drop(Row row, Glyph glyph)
    {
        glyph.IsGone = true;
        known.Remove(glyph.Key);
        ref var link = ref row.Last;
        while (link != glyph)
            link = ref link!.Before;
        (link, glyph.Before) = (glyph.Before, null);
    }

    private static int RoundUp(int pixels)
    {
        var step = pixels <= 32 ? 4 : pixels <= 96 ? 8 : 32;
        return (pixels + step - 1) / step * step;
    }

    private sealed class Page(int number)
    {
        public readonly int Number = number;
        public readonly Texture Texture = CreateTexture();
        public int Filled;

        private static Texture CreateTexture()
        {
            var texture = Texture.White(PageSize, PageSize);
            texture.Name = "letters";
            return texture;
        }
    }

    private sealed class Row
    {
        public Page Page = null!;
        public int Y, Height, CellSize, Used;
        public Glyph? Last;
    }
}

/// <summary>A character's picture at one size, in a page of the <see cref="GlyphAtlas"/>.</summary>
internal sealed class Glyph
{
    public GlyphKey Key;

    /// <summary>Another one in the same row; null for the first.</summary>
    public Glyph? Before;

    /// <summary>The glyph's place in the row.</summary>
    public int Cell;

    /// <summary>Null for a space, and once the picture had to make room for others.</summary>
    public Texture? Page;
    public int PageNumber;
    public bool IsGone;
    public int LastUsed;

    /// <summary>Where it lies in its page, in pixels.</summary>
    public int X, Y, Width, Height;

    /// <summary>From the pen's place on the baseline to the picture's top left corner, in pixels, y down.</summary>
    public int Left, Top;
}

/// <summary>Size and pen are in quarters of a pixel; the pen is 0 for the letter itself, else the width of its outline.</summary>
internal readonly record struct GlyphKey(Font Font, int Glyph, int Size, int Pen);
