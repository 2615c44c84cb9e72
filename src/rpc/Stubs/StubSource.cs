/*
 * Generates C# source text for the callers of one service type. The constructor picks and sorts
 * the methods and builds the shared file header, which both outputs then start with. Wrapper
 * writes a partial type whose calls and packers depend on the CodeGenMode flags of the mark, while
 * Extensions writes static methods for an existing wrapper and doesn't look at those flags. Both
 * build their calls with Call, and Wrapper adds packers through Packers and Packer.
 */
using System.Reflection;

namespace KXFrameWork.Rpc;

/// <summary>The source for one service.</summary>
internal sealed class StubSource
{
    private readonly Type type;
    private readonly KXServiceAttribute mark;
    private readonly ServiceMethod[] methods;
    private readonly string top;

    public StubSource(Type type, KXServiceAttribute mark, Predicate<MethodInfo>? needSkip, string? head)
    {
        (this.type, this.mark) = (type, mark);
        // Ordinal sorting by name, then by argument list for overloads, keeps the output
        // independent of reflection order and culture. A null needSkip drops nothing.
        methods =
        [
            .. ServiceStubGen.Context.GetLocalExecutorCached(type).EnumRunners().Select(static one => one.Method)
                .Where(one => one.CallName.Visible() && needSkip?.Invoke(one.Method) != true)
                .OrderBy(static one => one.Method.Name, StringComparer.Ordinal)
                .ThenBy(static one => one.ArgTypeNames, StringComparer.Ordinal),
        ];
        var spaces = new HashSet<string> { "System", "System.Threading.Tasks", "KXFrameWork.Common", "KXFrameWork.Rpc", "MLib" };
        var seen = new HashSet<Type>();
        // Has to run before the header is built, since the using lines are written from the set
        // passed here.
        foreach (var method in methods)
            ReflectionHelpers.GetAllNamespaces(method.Method, spaces, seen);
        // Only the start of head gets the comment sign, so head has to be a single line.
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
        // Without NormalCall, or without methods, this is empty. If nothing needs a packer either,
        // the result is null, even when the Member flag is set.
        var calls = Has(CodeGenMode.NormalCall) ? Lines(methods.Select(static one => Call(one, ""))) : "";
        ServiceMethod[] packed = [.. methods.Where(NeedGenPacker)];
        if (calls.Length == 0 && packed.Length == 0)
            return null;
        // Unwanted parts are empty strings, which the join below filters out so that they leave no
        // blank lines.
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

    /// <summary>
    /// Void methods and those with a result have separate flags, so one service can get packers for
    /// just one kind.
    /// </summary>
    private bool NeedGenPacker(ServiceMethod method) => Has(method.IsVoid ? CodeGenMode.VoidPack : CodeGenMode.ReturnablePack);

    /// <summary>
    /// An empty self makes an instance method that uses the wrapper's own RpcClient. Otherwise self
    /// becomes the first parameter of a static extension method, which reaches the client through
    /// api.
    /// </summary>
    private static string Call(ServiceMethod method, string self)
    {
        var client = self.Length == 0 ? "RpcClient" : "api.RpcClient";
        // Instance methods switch on -1 instead of their queue, but the fallback still writes the
        // real QueueId: queue 3 gives "new CallDetail(3)" there.
        var queue = (self.Length == 0 ? -1 : method.QueueId) switch
        {
            CallDetail.Queue_Flying => "CallDetail.Flying",
            CallDetail.Queue_Main => "CallDetail.Main",
            _ => "new CallDetail(" + method.QueueId + ")",
        };
        var result = method.RealReturnType.GetSourceName(false);
        // An extension method Add(int a, int b) returning int calls
        // api.RpcClient.Expect<int>().CallAsync2("Add", a, b, ...), if its call name is Add. The
        // digit is the parameter count, so the client needs a CallAsync overload for each count in
        // use.
        return $"""
                public {(self.Length == 0 ? "" : "static ")}Task{(method.IsVoid ? "" : "<" + result + ">")} {method.Method.Name}({List(self, method.ArgTypeNames, "params object[] members")}) =>
                    {client}.{(method.IsVoid ? "" : "Expect<" + result + ">().")}CallAsync{method.Parameters.Length}({List(Quote(method), method.ArgNames, queue, "members: members")});
            """;
    }

    /// <summary>
    /// Gives an empty string without methods, so Wrapper leaves the nested class out.
    /// </summary>
    private static string Packers(string name, ServiceMethod[] methods, string result, string pack) => methods.Length == 0 ? "" : $$"""
            public static partial class {{name}}
            {
        {{Lines(methods.Select(one => Packer(one, result, pack)))}}
            }
        """;

    /// <summary>
    /// A void method goes to MethodPacker.Void, one returning int to
    /// MethodPacker.Expect&lt;int&gt;; pack then names the method called there.
    /// </summary>
    private static string Packer(ServiceMethod method, string result, string pack) => $"""
                public static {result} {method.Method.Name}({List(method.ArgTypeNames, "ReadOnlySpan<object> members = default", "CallInfoReadableConfig cirConfig = null", "string tolvar = null")}) =>
                    MethodPacker.{(method.IsVoid ? "Void" : "Expect<" + method.RealReturnType.GetSourceName(false) + ">")}.{pack}({List(Quote(method), method.ArgNames, "members, cirConfig, tolvar")});
        """;

    private static string Quote(ServiceMethod method) => "\"" + method.CallName + "\"";

    /// <summary>
    /// Skips empty items, so a method without arguments leaves no stray comma.
    /// </summary>
    private static string List(params string[] items) => string.Join(", ", items.Where(static one => one.Length > 0));

    private static string Lines(IEnumerable<string> lines) => string.Join('\n', lines);
}
