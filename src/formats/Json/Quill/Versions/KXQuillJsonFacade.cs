namespace MLib;

/// <summary>Chooses who reads and writes for <see cref="KXQuillJsonExtensions"/>.</summary>
public static class KXQuillJsonFacade
{
    public static QuillJsonVersion CurrentVersion { get; private set; } = QuillJsonVersion.MW;

    internal static IQuillJson Current { get; private set; } = new QuillJsonByMW();

    /// <summary>Fails when nobody has bound that version; then the old one goes on.</summary>
    public static void SetQuillJsonVersion(QuillJsonVersion v)
    {
        CurrentVersion = v;
        Current = v switch
        {
            QuillJsonVersion.ORG => new QuillJSONV0(),
            QuillJsonVersion.ORG_UNICODE_FIXED => Bound<IQuillJsonV1>(),
            QuillJsonVersion.MW => new QuillJsonByMW(),
            QuillJsonVersion.SS => Bound<IQuillJsonBySS>(),
            QuillJsonVersion.N => Bound<IQuillJsonByN>(),
            _ => Current,
        };
    }

    private static T Bound<T>() where T : class, IQuillJson
    {
        var json = The<T>.May;
        Mini.ThrowNullIf(json, "{0}没有注册", typeof(T).Name);
        return json;
    }
}
