namespace KXFrameWork.Interface.IOC;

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
