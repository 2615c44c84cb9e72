namespace KXFrameWork.ConfigTable;

/// <summary>How far a set of tables is, and how each load ends. The numbers are fixed.</summary>
public enum LoadStatus
{
    NONE = 0,
    WORKING = 1,
    OK = 2,

    /// <summary>The file is missing, or can't be read.</summary>
    NULL_DATA = 3,

    UNPACK_ERROR = 4,

    /// <summary>The content of the file is damaged, or its patch doesn't fit.</summary>
    DESERILATION_ERROR = 5,

    /// <summary>A row refused its members, or the tables can't be updated.</summary>
    INITBIND_ERROR = 6,
}
