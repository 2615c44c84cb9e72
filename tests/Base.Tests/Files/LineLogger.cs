using System.Reflection;

namespace Base.Tests.Files;

/// <summary>Makes a logger that keeps its lines, whatever their level.</summary>
public class LineLogger : DispatchProxy
{
    private readonly List<string> lines = [];

    public static IKXLogger Create(out List<string> lines)
    {
        var logger = Create<IKXLogger, LineLogger>();
        lines = ((LineLogger)(object)logger).lines;
        return logger;
    }

    protected override object? Invoke(MethodInfo? targetMethod, object?[]? args)
    {
        lines.Add(args!.OfType<string>().Single().Eat(args!.OfType<object?[]>().SingleOrDefault()));
        return null;
    }
}
