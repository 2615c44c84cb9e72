namespace KXFrameWork.SPojo;

/// <summary>Turns a struct into text and back.</summary>
public interface IUserTypeConverter
{
    /// <summary>The boxed struct; throws when the text is none.</summary>
    object Load(ReadOnlySpan<char> str);

    string SaveSimple(object obj);
}
