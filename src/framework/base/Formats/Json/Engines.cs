using System.Collections;

namespace KXFrameWork.Interface.IOC;

/// <summary>The engine for objects of any type.</summary>
public interface INJson : ISolo
{
    string ToJsonN(object? obj);
    T? FromJsonN<T>(string json);
    object? FromJsonN(string json, Type type);
}

/// <summary>A second engine for objects of any type, which a program may bring.</summary>
public interface ISSJson : ISolo
{
    bool IncludeDefaultEnums { get; set; }
    bool IncludeNullValuesInDictionaries { get; set; }
    bool ConvertObjectTypesIntoStringDictionary { get; set; }

    string ToJsonS(object? obj);
    T? FromJsonS<T>(string json);
    object? FromJsonS(string json, Type type);

    string ConvertFromUtf32(int utf32);
    void ResetConfig();

    /// <summary>Prepares types where no code can be made at run time.</summary>
    void AOT_ForStruct();

    /// <inheritdoc cref="AOT_ForStruct"/>
    void AOT_ForClass();

    /// <inheritdoc cref="AOT_ForStruct"/>
    void AOT_ForDictionary();

    /// <inheritdoc cref="AOT_ForStruct"/>
    void AOT_WarmUp();
}

/// <summary>The engine for simple types, of which it takes the fields.</summary>
public interface ISysJson : ISolo
{
    string ToJsonSYS(object? obj);
    T? FromJsonSYS<T>(string json);
}

/// <summary>Reads and writes untyped JSON for <see cref="KXQuillJsonExtensions"/>.</summary>
public interface IQuillJson : ISolo
{
    string toJson(Hashtable? obj, bool sort);
    string toJson(Dictionary<string, string>? obj, bool sort);
    string toJson(IList? obj, bool sort);
    ArrayList? stringArrayListFromJson(string? json);
    Hashtable? hashtableFromJson(string? json);
}

/// <summary>Serves <see cref="QuillJsonVersion.ORG_UNICODE_FIXED"/>.</summary>
public interface IQuillJsonV1 : IQuillJson;

/// <summary>Serves <see cref="QuillJsonVersion.N"/>.</summary>
public interface IQuillJsonByN : IQuillJson;

/// <summary>Serves <see cref="QuillJsonVersion.SS"/>.</summary>
public interface IQuillJsonBySS : IQuillJson;
