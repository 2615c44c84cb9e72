using System.Reflection;
using Xunit.Abstractions;
using Xunit.Sdk;

/// <summary>
/// A test whose awaits go on with the frames of the world that its class has made, from its first line on. The runner would count
/// them, and wait for their end; but after the last line of the test nobody steps that world any more, so that an answer that
/// comes late from another thread would hold the run for ever.
/// </summary>
public sealed class FramedTest : XunitTestCase
{
    [Obsolete("For the runner")]
    public FramedTest() { }

    private FramedTest(XunitTestCase test)
        : base(new NullMessageSink(), TestMethodDisplay.ClassAndMethod, TestMethodDisplayOptions.None, test.TestMethod, test.TestMethodArguments) { }

    /// <summary>Other kinds stay as they are.</summary>
    public static IXunitTestCase Of(IXunitTestCase test) => test.GetType() == typeof(XunitTestCase) ? new FramedTest((XunitTestCase)test) : test;

    public override Task<RunSummary> RunAsync(
        IMessageSink messages, IMessageBus bus, object[] forClass, ExceptionAggregator errors, CancellationTokenSource end) =>
        new CaseRunner(this, DisplayName, SkipReason, forClass, TestMethodArguments, bus, errors, end).RunAsync();

    private sealed class CaseRunner(
        IXunitTestCase test, string name, string skip, object[] forClass, object[] arguments, IMessageBus bus, ExceptionAggregator errors,
        CancellationTokenSource end) : XunitTestCaseRunner(test, name, skip, forClass, arguments, bus, errors, end)
    {
        protected override XunitTestRunner CreateTestRunner(
            ITest test, IMessageBus bus, Type type, object[] forClass, MethodInfo method, object[] arguments, string skip,
            IReadOnlyList<BeforeAfterTestAttribute> around, ExceptionAggregator errors, CancellationTokenSource end) =>
            new Runner(test, bus, type, forClass, method, arguments, skip, around, errors, end);
    }

    private sealed class Runner(
        ITest test, IMessageBus bus, Type type, object[] forClass, MethodInfo method, object[] arguments, string skip,
        IReadOnlyList<BeforeAfterTestAttribute> around, ExceptionAggregator errors, CancellationTokenSource end)
        : XunitTestRunner(test, bus, type, forClass, method, arguments, skip, around, errors, end)
    {
        protected override Task<decimal> InvokeTestMethodAsync(ExceptionAggregator errors) =>
            new Invoker(Test, MessageBus, TestClass, ConstructorArguments, TestMethod, TestMethodArguments, BeforeAfterAttributes, errors, CancellationTokenSource).RunAsync();
    }

    private sealed class Invoker(
        ITest test, IMessageBus bus, Type type, object[] forClass, MethodInfo method, object[] arguments,
        IReadOnlyList<BeforeAfterTestAttribute> around, ExceptionAggregator errors, CancellationTokenSource end)
        : XunitTestInvoker(test, bus, type, forClass, method, arguments, around, errors, end)
    {
        private SynchronizationContext? frames;

        protected override Task<decimal> InvokeTestMethodAsync(object testClass)
        {
            frames = SynchronizationContext.Current;
            return base.InvokeTestMethodAsync(testClass);
        }

        protected override object CallTestMethod(object testClass)
        {
            // Without a world it is the runner's own, or none.
            if (frames?.GetType().Namespace?.StartsWith(nameof(Xunit), StringComparison.Ordinal) == false)
                SynchronizationContext.SetSynchronizationContext(frames);
            return base.CallTestMethod(testClass);
        }
    }
}
