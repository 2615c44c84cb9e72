namespace KXFrameWork.SPojo;

/// <summary>How an attribute is kept and sent.</summary>
public enum AttrTypeEnum
{
    /// <summary>A number or a text. Times and enumerations are numbers here.</summary>
    SIMPLE,
    /// <summary>Another object, sent as its id.</summary>
    POJO,
    SIMPLE_LIST,
    STRING_LIST,
    /// <summary>Objects, sent as their ids.</summary>
    POJO_LIST,
    /// <summary>A struct that has a converter to text.</summary>
    USER_DEFINED,
}
