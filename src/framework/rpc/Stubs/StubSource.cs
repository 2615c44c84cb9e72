using System.Reflection;

namespace KXFrameWork.Rpc;

/// <summary>The source for one service.</summary>
internal sealed class StubSource
{
    /// <summary>As many as calls have room for.</summary>
    private const int MostArguments = 5;

    /// <summary>What the generated methods call their own parameters.</summary>
    private static readonly string[] taken = ["api", "members", "cirConfig", "tolvar"];

    private static readonly HashSet<string> keywords =
    [
        .. """
            abstract as base bool break byte case catch char checked class const continue decimal default delegate do double else enum event
            explicit extern false finally fixed float for foreach goto if implicit in int interface internal is lock long namespace new null
            object operator out override params private protected public readonly ref return sbyte sealed short sizeof stackalloc static
            string struct switch this throw true try typeof uint ulong unchecked unsafe ushort using virtual void volatile while
            """.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries),
    ];

    private readonly Type type;
    private readonly KXServiceAttribute mark;
    private readonly ServiceMethod[] methods;
    private readonly string top;

    /// <summary>Two types of one name would be mixed up without their namespaces.</summary>
    private readonly bool fullNames;

    public StubSource(Type type, KXServiceAttribute mark, Predicate<MethodInfo>? needSkip, string? head)
    {
        (this.type, this.mark) = (type, mark);
        methods =
        [
            .. ServiceStubGen.Context.GetLocalExecutorCached(type).EnumRunners().Select(static one => one.Method)
                .Where(one => one.CallName.Visible() && needSkip?.Invoke(one.Method) != true)
                .OrderBy(static one => one.Method.Name, StringComparer.Ordinal)
                .ThenBy(static one => one.ArgTypeNames, StringComparer.Ordinal),
        ];
        var spaces = new HashSet<string> { "System", "System.Threading.Tasks", "KXFrameWork.Common", "KXFrameWork.Rpc", "MLib" };
        var seen = new HashSet<Type>();
        foreach (var method in methods)
        {
            Mini.ThrowIfTrue(method.Parameters.Length > MostArguments, "{0} 的参数超过{1}个，无法生成代码", method.MethodFullName, MostArguments);
            ReflectionHelpers.GetAllNamespaces(method.Method, spaces, seen);
        }
        fullNames = seen.Where(static one => one.Namespace is not null && !one.IsGenericParameter)
            .DistinctBy(static one => (one.Namespace, one.Name)).CountBy(static one => one.Name).Any(static same => same.Value > 1);
        top = $"""
            {(head is null ? "" : "//" + head + "\n")}// 来源 类 [{type.GetSourceName()}] 文件[{Path.GetFileName(type.Assembly.Location)}]
            // 自动生成的代码，编辑无用，如有编译问题请找Merrow
            #nullable disable
            {Lines(spaces.Order(StringComparer.Ordinal).Select(static one => "using " + one + ";"))}
            """;
    }

    /// <summary>Null when the service asks for nothing that it has.</summary>
    public string? Wrapper(StubPlace place)
    {
        var calls = Has(CodeGenMode.NormalCall) ? Lines(methods.Select(one => Call(one, ""))) : "";
        ServiceMethod[] packed = [.. methods.Where(NeedGenPacker)];
        if (calls.Length == 0 && packed.Length == 0)
            return null;
        string[] parts =
        [
            Has(CodeGenMode.Member) ? "    public IRpcClient RpcClient { get; set; }" : "",
            calls,
            Packers("BytesPacker", packed, "byte[]", "Serialize"),
            Packers("StreamPacker", packed, "KXPooledMemStream", "CreateStream"),
        ];
        return $$"""
            {{top}}

            namespace {{place.Namespace}};

            public partial {{(mark.AsClass ? "class" : "struct")}} {{place.ClassName}}{{(Has(CodeGenMode.Interface) ? " : IServiceWrapper" : "")}}
            {
            {{string.Join("\n\n", parts.Where(static one => one.Length > 0))}}
            }

            """;
    }

    /// <summary>Static methods for a wrapper that others write.</summary>
    public string Extensions(StubPlace place) => $$"""
        {{top}}

        namespace {{place.Namespace}};

        public static class {{place.ClassName}}_Ext_{{type.Name}}
        {
        {{Lines(methods.Select(one => Call(one, "this " + place.ClassName + " api")))}}
        }

        """;

    private bool Has(CodeGenMode mode) => mark.CodeGenMode.HasFlag(mode);

    private bool NeedGenPacker(ServiceMethod method) => Has(method.IsVoid ? CodeGenMode.VoidPack : CodeGenMode.ReturnablePack);

    private string Call(ServiceMethod method, string self)
    {
        var client = self.Length == 0 ? "RpcClient" : "api.RpcClient";
        var queue = (self.Length == 0 ? -1 : method.QueueId) switch
        {
            CallDetail.Queue_Flying => "CallDetail.Flying",
            CallDetail.Queue_Main => "CallDetail.Main",
            _ => "new CallDetail(" + method.QueueId + ")",
        };
        var result = Name(method.RealReturnType);
        return $"""
                public {(self.Length == 0 ? "" : "static ")}Task{(method.IsVoid ? "" : "<" + result + ">")} {method.Method.Name}({List(self, Declared(method), "params object[] members")}) =>
                    {client}.{(method.IsVoid ? "" : "Expect<" + result + ">().")}CallAsync{method.Parameters.Length}({List(Quote(method), Passed(method), queue, "members: members")});
            """;
    }

    private string Packers(string name, ServiceMethod[] methods, string result, string pack) => methods.Length == 0 ? "" : $$"""
            public static partial class {{name}}
            {
        {{Lines(methods.Select(one => Packer(one, result, pack)))}}
            }
        """;

    private string Packer(ServiceMethod method, string result, string pack) => $"""
                public static {result} {method.Method.Name}({List(Declared(method), "ReadOnlySpan<object> members = default", "CallInfoReadableConfig cirConfig = null", "string tolvar = null")}) =>
                    MethodPacker.{(method.IsVoid ? "Void" : "Expect<" + Name(method.RealReturnType) + ">")}.{pack}({List(Quote(method), Passed(method), "members, cirConfig, tolvar")});
        """;

    private string Declared(ServiceMethod method) =>
        method.Method.GetParameters().Select(one => Name(one.ParameterType) + " " + Name(one)).JoinByComma();

    private static string Passed(ServiceMethod method) => method.Method.GetParameters().Select(Name).JoinByComma();

    private string Name(Type type) => type.GetSourceName(fullNames);

    private static string Name(ParameterInfo parameter) =>
        keywords.Contains(parameter.Name!) ? "@" + parameter.Name : taken.Contains(parameter.Name) ? parameter.Name + "_" : parameter.Name!;

    private static string Quote(ServiceMethod method) => "\"" + method.CallName + "\"";

    private static string List(params string[] items) => string.Join(", ", items.Where(static one => one.Length > 0));

    private static string Lines(IEnumerable<string> lines) => string.Join('\n', lines);
}
