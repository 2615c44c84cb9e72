namespace MLib;

public enum QuillJsonVersion
{
    /// <summary>Texts as they were first written.</summary>
    ORG = 1,

    /// <summary>What is bound as <see cref="IQuillJsonV1"/>.</summary>
    ORG_UNICODE_FIXED = 2,

    /// <summary><see cref="QuillJSONV2"/>, which is used unless somebody chooses another.</summary>
    MW = 3,

    /// <summary>What is bound as <see cref="IQuillJsonBySS"/>.</summary>
    SS = 4,

    /// <summary>What is bound as <see cref="IQuillJsonByN"/>.</summary>
    N = 5,
}
