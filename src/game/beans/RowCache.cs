namespace RV58.Bean;

/// <summary>All rows of a type, in a list. It is kept once there are any.</summary>
internal static class RowCache<T> where T : BaseBean
{
    private static List<T>? rows;

    public static List<T> Rows
    {
        get
        {
            if (rows is not null)
                return rows;
            var now = ConfigTable.GetAllAsList<T>();
            if (now.Count > 0)
                rows = now;
            return now;
        }
    }
}
