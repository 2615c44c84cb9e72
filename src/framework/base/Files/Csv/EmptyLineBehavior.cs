namespace MLib.Files;

/// <summary>What an empty line in a file of rows means.</summary>
public enum EmptyLineBehavior
{
    /// <summary>A row without cells.</summary>
    NoColumns = 0,

    /// <summary>A row with one empty cell.</summary>
    EmptyColumn = 1,

    /// <summary>Nothing.</summary>
    Ignore = 2,

    EndOfFile = 3,
}
