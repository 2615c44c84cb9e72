using System.Diagnostics;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace MLib;

/// <summary>
/// Finds out who is calling, in the developer's own names: the compiler's classes for asynchronous methods and lambdas
/// are read as the code that they were made from.
/// </summary>
public static class StackTraceUsageUtils
{
    private static readonly Assembly[] skipped = [typeof(StackTraceUsageUtils).Assembly, typeof(string).Assembly];

    /// <summary>The class that called the caller, for which a logger is named; empty when only libraries are on the stack.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static string GetClassFullName() => GetClassFullName(new StackFrame(2, false));

    public static string GetClassFullName(StackFrame frame) =>
        LookupClassNameFromStackFrame(frame) is { Length: > 0 } name ? name : GetClassFullName(new StackTrace(false));

    public static string GetClassFullName(StackTrace trace) =>
        trace.GetFrames().Select(LookupClassNameFromStackFrame).FirstOrDefault(one => one.Length > 0, "");

    /// <summary>Empty for the code of libraries.</summary>
    public static string LookupClassNameFromStackFrame(StackFrame frame)
    {
        if (frame.GetMethod() is not { } method || LookupAssemblyFromStackFrame(frame) is null)
            return "";
        var name = GetStackFrameMethodClassName(method, true, true, true) ?? method.Name;
        return name.StartsWith("System.", StringComparison.Ordinal) ? "" : name;
    }

    /// <summary>Null for the framework's and the platform's own.</summary>
    public static Assembly? LookupAssemblyFromStackFrame(StackFrame frame)
    {
        var method = frame.GetMethod();
        var assembly = method?.DeclaringType?.Assembly ?? method?.Module.Assembly;
        return skipped.Contains(assembly) ? null : assembly;
    }

    public static string? GetStackFrameMethodClassName(
        MethodBase? method, bool includeNameSpace, bool cleanAsyncMoveNext, bool cleanAnonymousDelegates)
    {
        var type = method?.DeclaringType;
        if (cleanAsyncMoveNext && method is not null && IsAsyncStep(method))
            type = type!.DeclaringType;
        if (!includeNameSpace && type is { DeclaringType: { } outer } && type.IsDefined(typeof(CompilerGeneratedAttribute)))
            return outer.Name;
        var name = includeNameSpace ? type?.FullName : type?.Name;
        var lambda = cleanAnonymousDelegates ? name?.IndexOf("+<>", StringComparison.Ordinal) ?? -1 : -1;
        return lambda < 0 ? name : name![..lambda];
    }

    public static string? GetStackFrameMethodName(
        MethodBase? method, bool includeMethodInfo, bool cleanAsyncMoveNext, bool cleanAnonymousDelegates)
    {
        if (method is null)
            return null;
        var name = method.Name;
        if (cleanAsyncMoveNext && IsAsyncStep(method))
            name = SourceName(method.DeclaringType!.Name);
        else if (cleanAnonymousDelegates && name.StartsWith('<') && name.Contains("__", StringComparison.Ordinal) && name.Contains('>'))
            name = SourceName(name);
        return includeMethodInfo && name == method.Name ? method.ToString() : name;
    }

    /// <summary>The method that called the caller, as in MyGame.Room.Open.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static string GetCallingClassAndMethodName()
    {
        var method = new StackFrame(2, false).GetMethod();
        return $"{method?.DeclaringType}.{method?.Name}";
    }

    /// <summary>The index of the first frame that satisfies the condition, 0 when none does.</summary>
    public static int CalcSkip(StackTrace trace, Func<MethodBase, bool> stop) =>
        Math.Max(0, Array.FindIndex(trace.GetFrames(), one => one.GetMethod() is { } method && stop(method)));

    /// <summary>The text of the current stack from the first frame on that satisfies the condition, else all of it.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static string SmartStackTrace(Func<MethodBase, bool> stop)
    {
        var trace = new StackTrace(1, DebugFileInfo.Has);
        return new StackTrace(trace.GetFrames().Skip(CalcSkip(trace, stop))).ToStringG();
    }

    public static int GetFrameCount(this StackTrace trace) => trace.FrameCount;
    public static StackTraceUsage Max(StackTraceUsage u1, StackTraceUsage u2) => u1 > u2 ? u1 : u2;

    /// <summary>A step of the state machine that the compiler makes of an asynchronous method.</summary>
    private static bool IsAsyncStep(MethodBase method) =>
        method is { Name: "MoveNext", DeclaringType: { IsNested: true, Name: ['<', ..] name } } && name.IndexOf('>', 1) > 1;

    /// <summary>What stands between the brackets of names such as &lt;Open&gt;d__3; a lambda's step has two of them.</summary>
    private static string SourceName(string generated) => generated.TrimStart('<').Split('>')[0];
}

/// <summary>How much of a stack trace goes into a log line.</summary>
public enum StackTraceUsage
{
    None = 0,
    WithoutSource = 1,
    WithSource = 2,
    Max = WithSource,
}
