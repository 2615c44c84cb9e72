namespace K7.ServerAPI;

/// <summary>A list without anything in it arrives as none.</summary>
internal static class EmptyResults
{
    public static async Task<T> OrEmpty<T>(this Task<T> call) where T : class, new() => await call ?? new();
}
