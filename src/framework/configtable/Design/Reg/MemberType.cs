namespace KXFrameWork.XLS2XML;

/// <summary>Where the content of a member comes from.</summary>
public enum MemberType
{
    /// <summary>From nowhere: the member is left out.</summary>
    DUMMY = 0,

    /// <summary>From the definition.</summary>
    CONSTANT = 1,

    /// <summary>From the cell of a column.</summary>
    TOP_ATTRIBUTE = 2,

    /// <summary>From a field of a text with several; only beans in such texts have these.</summary>
    SPLITTED_ATTRIBUTE = 3,

    /// <summary>A collection of beans from the rows of another table that have the same key.</summary>
    REF_COLLECTION = 4,

    /// <summary>A collection of beans from numbered columns of the same row.</summary>
    INDEXED_COLLECTION = 5,

    /// <summary>A collection of beans from one cell.</summary>
    SPLITTED_COLLECTION = 6,
}
