namespace KXFrameWork.SPojo;

internal static class SPojoSavedExts
{
    /// <summary>The id in a record, or null when there is anything else.</summary>
    public static int? IdAt(this IPojoSaved record, int i)
    {
        try
        {
            return record.IsNull(i) ? null : record.GetInt(i);
        }
        catch (Exception e) when (e is FormatException or OverflowException or InvalidCastException)
        {
            return null;
        }
    }
}
