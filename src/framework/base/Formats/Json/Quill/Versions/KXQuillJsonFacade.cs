/*
 * Holds five delegates through which the extension methods read and write untyped JSON.
 * SetQuillJsonVersion fills all five, either from static methods or, through Use, from a bound
 * engine. One delegate can also be set by itself, until the next change of version overwrites it.
 * The state is static, so a change affects every caller in the process.
 */
namespace MLib;

/// <summary>Chooses who reads and writes for <see cref="KXQuillJsonExtensions"/>: all at once, or one operation by itself.</summary>
public static class KXQuillJsonFacade
{
    /// <summary>
    /// Fills the delegates before anyone can read them; they are declared with null! and have no
    /// other initial value.
    /// </summary>
    static KXQuillJsonFacade() => SetQuillJsonVersion(QuillJsonVersion.MW);

    /// <summary>
    /// Tells the version last asked for; setting a single delegate doesn't change it.
    /// </summary>
    public static QuillJsonVersion CurrentVersion { get; private set; }

    public static IListToJsonDelegate ListToJsonFunc { get; set; } = null!;
    public static HashtableToJsonDelegate HashtableoJsonFunc { get; set; } = null!;
    public static StrDictToJsonDelegate StrDictToJsonFunc { get; set; } = null!;
    public static ArrayListFromJsonDelegate ArrayListFromJsonFunc { get; set; } = null!;
    public static HashtableFromJsonDelegate HashtableFromJsonFunc { get; set; } = null!;

    /// <summary>Fails when nobody has bound that version; then the old one goes on.</summary>
    public static void SetQuillJsonVersion(QuillJsonVersion v)
    {
        CurrentVersion = v;
        switch (v)
        {
            // Both built-in versions use static methods and need no binding, unlike the three
            // below.
            case QuillJsonVersion.ORG:
                (ListToJsonFunc, HashtableoJsonFunc, StrDictToJsonFunc) = (QuillJsonExtensionsV0.toJson, QuillJsonExtensionsV0.toJson, QuillJsonExtensionsV0.toJson);
                (ArrayListFromJsonFunc, HashtableFromJsonFunc) = (QuillJsonExtensionsV0.arrayListFromJson, QuillJsonExtensionsV0.hashtableFromJson);
                break;
            case QuillJsonVersion.MW:
                (ListToJsonFunc, HashtableoJsonFunc, StrDictToJsonFunc) = (QuillJSONV2Facade.ToJsonByV2, QuillJSONV2Facade.ToJsonByV2, QuillJSONV2Facade.ToJsonByV2);
                (ArrayListFromJsonFunc, HashtableFromJsonFunc) = (QuillJSONV2Facade.ArrayListFromJsonByV2, static json => QuillJSONV2Facade.HashtableFromJsonByV2(json));
                break;
            case QuillJsonVersion.ORG_UNICODE_FIXED:
                Use<IQuillJsonV1>();
                break;
            case QuillJsonVersion.SS:
                Use<IQuillJsonBySS>();
                break;
            case QuillJsonVersion.N:
                Use<IQuillJsonByN>();
                break;
        }
    }

    private static void Use<T>() where T : class, IQuillJson
    {
        // The engine is fetched once and its methods are kept in the delegates, so binding another
        // one later has no effect until the version is set again.
        var json = The<T>.May;
        // Stands before the assignments, so that a missing engine leaves all five delegates as
        // they were.
        Mini.ThrowNullIf(json, "{0}没有注册", typeof(T).Name);
        (ListToJsonFunc, HashtableoJsonFunc, StrDictToJsonFunc) = (json.toJson, json.toJson, json.toJson);
        (ArrayListFromJsonFunc, HashtableFromJsonFunc) = (json.stringArrayListFromJson, json.hashtableFromJson);
    }
}
