using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;
using Xunit.Abstractions;
using Xunit.Sdk;

/// <summary>
/// The tests of an assembly, and the programs that they start, find a temp folder of their own. It goes with all that is left in
/// it when the last test has ended, also by those programs that a test killed.
/// </summary>
public sealed class TestRun(IMessageSink messages) : XunitTestFramework(messages)
{
    private const string Folder = "TestRun.Folder";

    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName assembly) =>
        new Executor(assembly, SourceInformationProvider, DiagnosticMessageSink);

    [ModuleInitializer]
    internal static void Begin()
    {
        // Tests may load another copy of their assembly.
        if (AppContext.GetData(Folder) is not null)
            return;
        // What tests expect is written in one language, whatever the machine speaks.
        CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
        var folder = Directory.CreateTempSubdirectory("tests").FullName;
        AppContext.SetData(Folder, folder);
        foreach (var name in (string[])["TMPDIR", "TMP", "TEMP"])
            Environment.SetEnvironmentVariable(name, folder);
        // Whoever only lists the tests doesn't run them.
        AppDomain.CurrentDomain.ProcessExit += static (_, _) => End();
    }

    private static void End()
    {
        try
        {
            Directory.Delete((string)AppContext.GetData(Folder)!, recursive: true);
        }
        catch (IOException)
        {
            // It is gone already, or somebody still writes; then it goes with the process.
        }
    }

    private sealed class Executor(AssemblyName assembly, ISourceInformationProvider source, IMessageSink messages)
        : XunitTestFrameworkExecutor(assembly, source, messages)
    {
        protected override async void RunTestCases(IEnumerable<IXunitTestCase> tests, IMessageSink heard, ITestFrameworkExecutionOptions options)
        {
            using var run = new Runner(TestAssembly, tests.Select(FramedTest.Of), DiagnosticMessageSink, heard, options);
            await run.RunAsync();
        }
    }

    private sealed class Runner(
        ITestAssembly assembly, IEnumerable<IXunitTestCase> tests, IMessageSink messages, IMessageSink heard, ITestFrameworkExecutionOptions options)
        : XunitTestAssemblyRunner(assembly, tests, messages, heard, options)
    {
        protected override Task BeforeTestAssemblyFinishedAsync()
        {
            End();
            return base.BeforeTestAssemblyFinishedAsync();
        }
    }
}
