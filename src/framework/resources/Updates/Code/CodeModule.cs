using System.Reflection.PortableExecutable;

namespace KXFrameWork.Code;

internal static class CodeModule
{
    private const int BadImage = 1;

    /// <summary>0 for a module of code.</summary>
    public static int Check(ReadOnlySpan<byte> module)
    {
        try
        {
            using var reader = new PEReader([.. module]);
            return reader.HasMetadata ? 0 : BadImage;
        }
        catch (BadImageFormatException)
        {
            return BadImage;
        }
    }
}
