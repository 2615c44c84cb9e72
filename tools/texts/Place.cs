namespace Texts;

/// <summary>Where something was written; lines and columns count from 1.</summary>
public readonly record struct Place(string File, int Line = 1, int Column = 1)
{
    /// <summary>The form in which builds and editors know a place.</summary>
    public override string ToString() => $"{File}({Line},{Column})";
}
