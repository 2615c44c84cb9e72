namespace MLib;

/// <summary>What a custom array pool, if there is one, says about arrays of T.</summary>
public sealed class ArrayPoolG<T>
{
    internal const string NoStatus = "系统缺省ArrayPool，没有额外状态";

    public static readonly ArrayPoolG<T> Shared = new();

    private ArrayPoolG() { }

    public string DebugString => Solo<IArrayPoolCustom>.One?.Status<T>() ?? NoStatus;
    public string DebugStringEx => Solo<IArrayPoolCustom>.One?.StatusEx<T>() ?? NoStatus;

    public static void ResetSharedDevOnly() => Solo<IArrayPoolCustom>.One?.ResetSharedDevOnly<T>();
}
