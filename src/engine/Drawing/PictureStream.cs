namespace Engine;

/// <summary>
/// The reader of pictures skips what the file tells it to, and knows the end of a file only by standing exactly there. So nobody gets
/// past the end, or back to where he was.
/// </summary>
internal sealed unsafe class PictureStream(byte* start, long length) : UnmanagedMemoryStream(start, length)
{
    public override long Seek(long offset, SeekOrigin origin) =>
        base.Seek(origin != SeekOrigin.Current ? offset : offset < 0 ? Length - Position : Math.Min(offset, Length - Position), origin);
}
