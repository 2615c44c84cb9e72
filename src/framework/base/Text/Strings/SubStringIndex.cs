namespace MLib;

/// <summary>Where a part of a text begins and how long it is.</summary>
public sealed record SubStringIndex(int StartIndex, int Length)
{
    /// <summary>Behind the last character.</summary>
    public int EndIndex => StartIndex + Length;

    public string Take(string str) => str.Substring(StartIndex, Length);
    public override string ToString() => $"[{StartIndex}, {EndIndex})";
}
