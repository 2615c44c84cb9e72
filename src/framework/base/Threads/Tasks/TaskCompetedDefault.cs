namespace MLib;

/// <summary>A finished task whose result is null or zero.</summary>
public static class TaskCompetedDefault<T>
{
    public static readonly Task<T?> I = Task.FromResult<T?>(default);
}
