namespace Engine;

/// <summary>Damaged sounds have their readers ask again and again for what comes behind the end of the file.</summary>
internal sealed class SoundStream(byte[] file) : MemoryStream(file)
{
    private const int Patience = 1000;

    private int asked;

    public override int Read(byte[] buffer, int offset, int count)
    {
        var read = base.Read(buffer, offset, count);
        asked = read > 0 ? 0 : asked + 1;
        return asked < Patience ? read : throw new EndOfStreamException("it breaks off");
    }
}
