namespace KXProtoBuf;

public enum ImplicitFields
{
    /// <summary>Only members that are marked.</summary>
    None = 0,

    /// <summary>Public fields, and public properties that can be read back.</summary>
    AllPublic = 1,

    /// <summary>Fields, hidden ones too, and no properties.</summary>
    AllFields = 2,
}
