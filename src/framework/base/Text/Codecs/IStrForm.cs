namespace MLib;

/// <summary>The form that texts take in bytes.</summary>
public interface IStrForm
{
    /// <summary>16-bit units, so always an even number of bytes; otherwise UTF-8.</summary>
    bool Word { get; }

    string Info { get; }
}
