using System.Runtime.CompilerServices;

namespace Base.Tests.Logging;

public sealed class TracerTests
{
    [Fact]
    public void Repeated_texts_are_listed_by_frequency()
    {
        var file = Path.Combine(Directory.CreateTempSubdirectory("base-tests").FullName, "deep", "texts.txt");
        using var collector = new KXInternCollector { EnableCount = true };
        var first = new string("a\nb");
        Assert.Same(first, collector.Intern(first));
        var second = new string("a\nb".AsSpan());
        Assert.True(collector.Intern(ref second));
        Assert.Same(first, second);
        foreach (var one in new[] { "once", "c", "c", "c" })
            collector.Intern(one);
        KXInternCollector.Dump(collector, file, createList: true, out var texts, FailBackLogger.Instance);
        Assert.Equal(["c", "a\nb"], texts!);
        Assert.Equal(["3\tc", "2\ta*b"], File.ReadAllLines(file));
        KXInternCollector.Dump(null, file, createList: true, out texts, FailBackLogger.Instance);
        Assert.Null(texts);
        Assert.False(File.Exists(file));
    }

    [Fact]
    public void Objects_are_traced_as_long_as_they_live() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        File.WriteAllText(Path.Combine(host.ProjectRoot!, "_KXRuntimeOptions", "GCTracerCount.txt"), "2");
        var kept = new object();
        Assert.True(GCTracer.TryAdd("kept", kept));
        AddGarbage();
        GC.Collect();
        Assert.Equal("总(2)尚未GC(1:kept)", GCTracer.GetInfo());
        Assert.True(GCTracer.TryAdd("more", host));
        Assert.False(GCTracer.TryAdd("too many", host));
        Assert.Equal(2, GCTracer.Alive);
        GC.KeepAlive(kept);

        [MethodImpl(MethodImplOptions.NoInlining)]
        static void AddGarbage() => Assert.True(GCTracer.TryAdd("garbage", new object()));
    });

    [Fact]
    public void The_most_threads_at_once_are_kept()
    {
        var detector = new ParallelLevelDetector();
        using (detector.NewExec)
        using (detector.NewExec) { }
        using (detector.NewExec) { }
        Assert.Equal(2, detector.MaxParallel);
    }
}
