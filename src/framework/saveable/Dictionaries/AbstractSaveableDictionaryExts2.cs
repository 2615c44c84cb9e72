namespace KXFrameWork.SPojo;

/// <summary>As <see cref="AbstractSaveableDictionaryExts"/>, for numbers: a class can't have both forms under one name.</summary>
public static class AbstractSaveableDictionaryExts2
{
    public static SaveableNumberDictionary<T> ToSaveable<T>(this IReadOnlyDictionary<string, T> source, SPojoDomain domain)
        where T : struct => new SaveableNumberDictionary<T>(domain).Fill(source);
}
