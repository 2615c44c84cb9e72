/*
 * Checks how stack frames are turned into the names that a log shows. An await or a lambda moves
 * code into generated types and methods, and the names must still be those of the class and method
 * in the source. Each check therefore runs directly, after an await and inside a lambda. Frames of
 * libraries give an empty name, and a trace can be cut to begin at a chosen frame.
 */
using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Base.Tests.Logging;

public sealed class CallerTests
{
    private static readonly string here = typeof(CallerTests).FullName!;

    [Fact]
    public async Task Code_is_named_as_its_developer_wrote_it()
    {
        Assert.Equal(here, Caller());
        // After this the code runs in MoveNext of a nested type, which must be reported as the
        // class around it.
        await Task.Yield();
        Assert.Equal(here, Caller());
        Func<Task<string>> lambda = async () =>
        {
            await Task.Yield();
            return Caller();
        };
        Assert.Equal(here, await lambda());
        Assert.Equal(here, new[] { 1 }.Select(_ => Caller()).Single());

        // Inlining would take this frame off the stack that is being searched.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static string Caller() => StackTraceUsageUtils.GetClassFullName();
    }

    [Fact]
    public async Task Methods_are_named_so_too()
    {
        // The frame is made here and not in Name, so it stands for the code of this test.
        Assert.Equal(nameof(Methods_are_named_so_too), Name(new StackFrame(0)));
        await Task.Yield();
        Assert.Equal(nameof(Methods_are_named_so_too), Name(new StackFrame(0)));
        Func<Task<string?>> lambda = async () =>
        {
            await Task.Yield();
            return Name(new StackFrame(0));
        };
        Assert.Equal(nameof(Methods_are_named_so_too), await lambda());

        static string? Name(StackFrame frame) => StackTraceUsageUtils.GetStackFrameMethodName(frame.GetMethod(), false, true, true);
    }

    [Fact]
    public void Libraries_call_nobody()
    {
        Assert.Equal("", StackTraceUsageUtils.LookupClassNameFromStackFrame(FrameOf(typeof(List<int>))));
        Assert.Equal("", StackTraceUsageUtils.LookupClassNameFromStackFrame(FrameOf(typeof(Mini))));

        // The frame below the call that a library makes.
        static StackFrame FrameOf(Type library)
        {
            StackTrace? seen = null;
            if (library == typeof(Mini))
                Mini.EatException(() => seen = new StackTrace());
            else
                new List<int> { 1 }.ForEach(_ => seen = new StackTrace());
            // Frames run from the innermost outwards, so this finds the library method that called
            // the lambda.
            return seen!.GetFrames().First(one => one.GetMethod()!.DeclaringType!.Assembly == library.Assembly);
        }
    }

    [Fact]
    public void A_trace_begins_where_it_gets_interesting()
    {
        // The trace starts at the first frame that the condition accepts. If it accepts none, the
        // trace is kept, and even Within is in it.
        Assert.StartsWith("at " + here, Within(one => one.Name == nameof(A_trace_begins_where_it_gets_interesting)).TrimStart());
        Assert.Contains(nameof(Within), Within(_ => false));

        [MethodImpl(MethodImplOptions.NoInlining)]
        static string Within(Func<System.Reflection.MethodBase, bool> stop) => StackTraceUsageUtils.SmartStackTrace(stop);
    }
}
