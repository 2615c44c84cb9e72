using System.Globalization;
using System.Reflection;

namespace KXFrameWork.Common;

public static partial class ITolvarServiceRunnerExtensions
{
    /// <summary>
    /// Arguments from texts, by name in any case or by position. Numbers and texts need no quotes, everything else is JSON.
    /// A parameter without a text gets what its type begins with.
    /// </summary>
    public static object?[] ParseArgs(this ITolvarServiceRunner runner, IReadOnlyDictionary<string, string>? argsJson0)
    {
        var texts = argsJson0?.ToDictionary(static one => one.Key.ToLowerInvariant(), static one => one.Value) ?? [];
        var parameters = runner.Method.Parameters;
        var args = new object?[parameters.Length];
        for (var i = 0; i < args.Length; i++)
        {
            var type = parameters[i].ParameterType;
            args[i] = texts.TryGetValue(parameters[i].Name!.ToLowerInvariant(), out var text)
                || texts.TryGetValue(i.ToString(CultureInfo.InvariantCulture), out text) ? ParseLoose(text, type) : type.GetDefaultG();
        }
        return args;
    }

    /// <summary>The argument of a method that has one, from its JSON.</summary>
    public static object?[] ParseSingleArg(this ITolvarServiceRunner runner, string argJson) =>
        SingleParameter(runner) is { } parameter ? [ParseJson(argJson, parameter.ParameterType)] : [];

    /// <summary>The argument of a method that has one, from the texts of its properties.</summary>
    public static object?[] ParseSingleArg(this ITolvarServiceRunner runner, IReadOnlyDictionary<string, string> argsJson) =>
        SingleParameter(runner) is { } parameter
            ? [ParseJson(The<IMLib461Tools>.One.ConvertToJson(parameter.ParameterType, argsJson), parameter.ParameterType)]
            : [];

    private static ParameterInfo? SingleParameter(ITolvarServiceRunner runner) => runner.Method.Parameters switch
    {
        [] => null,
        [var only] => only,
        _ => throw new Exception(runner.MethodSimpleName + "参数个数不是1"),
    };

    private static object? ParseLoose(string text, Type type)
    {
        var quoted = text is ['"', .., '"'];
        return type == typeof(string) && !quoted ? text : ParseJson(type.IsValueType && !quoted ? "\"" + text + "\"" : text, type);
    }

    private static object? ParseJson(string text, Type type)
    {
        try
        {
            return KXJsonFacade.FromJson(text, type);
        }
        catch (Exception e)
        {
            throw new Exception("反序列化Json异常[{0}]".f(type), e);
        }
    }
}
