namespace MLib;

public static class TaskHelper
{
    /// <summary>The platform's name of the task type whose result is of a type, void included.</summary>
    public static string ConvertToAsyncStr(Type type) =>
        type == typeof(void) ? typeof(Task).ToString() : typeof(Task<>).MakeGenericType(type).ToString();
}
