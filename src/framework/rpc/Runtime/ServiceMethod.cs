using System.Reflection;

namespace KXFrameWork.Common;

/// <summary>
/// A method as its marks and those of its class describe it: where callers reach it and what they need. Callers use both
/// addresses, so their form is fixed.
/// </summary>
public sealed class ServiceMethod
{
    private readonly KXServiceAttribute? service;
    private readonly ParameterInfo[] parameters;

    public ServiceMethod(MethodInfo method)
    {
        Method = method;
        parameters = method.GetParameters();
        Class = method.DeclaringType!;
        service = Class.GetAttrNoInherit<KXServiceAttribute>();
        QueueId = (method.GetAttrNoInherit<KXSQueuedAttribute>() ?? Class.GetAttrNear<KXSQueuedAttribute>())?.QueueId ?? 0;
        NeedAuth = method.IsDefined(typeof(KXAuthAttribute), false)
            || (Class.IsDefined(typeof(KXAuthAttribute), true) && !method.IsDefined(typeof(KXNoAuthAttribute), false));
        IsAsync = method.ReturnType.IsAssignableTo(typeof(Task));
        RealReturnType = ResultOf(method.ReturnType);
        (MethodAddressFormal, MethodAddressExtra) = Addresses();
    }

    public MethodInfo Method { get; }
    public ReadOnlySpan<ParameterInfo> Parameters => parameters;

    /// <summary>The class that declares it.</summary>
    public Type Class { get; }

    public bool HasService => service is not null;
    public string? Category => service?.Category;
    public bool DisabledByDefault => service is { DisabledByDefault: true };
    public bool NoGlobal => service is { NoGlobal: true };

    /// <summary>Whether only callers who have logged in may call it.</summary>
    public bool NeedAuth { get; }

    /// <summary>The caller's queue that it needs, or 0.</summary>
    public int QueueId { get; }

    // Both are null for a method without a mark, or in a class without one.

    /// <summary>Tells it from its overloads.</summary>
    public string? MethodAddressFormal { get; }

    /// <summary>Short, and shared by its overloads.</summary>
    public string? MethodAddressExtra { get; }

    /// <summary>What calls name it by, with the types of their arguments beside it.</summary>
    public string? CallName => MethodAddressExtra.LeftPart('(');

    public bool IsAsync { get; }
    public bool IsVoid => RealReturnType == typeof(void);

    /// <summary>What a caller gets: the result of a task, not the task.</summary>
    public Type RealReturnType { get; }

    // For people who read lists and logs.

    public string NameSpace => Class.Namespace ?? "";
    public string MethodSimpleName => field ??= Class.Name + "." + Method.Name;
    public string MethodFullName => field ??= "{0}: [ {1} ]".f(Class.FullName, Method);
    public string ArgNames => parameters.Select(static one => one.Name).JoinByComma();
    public string ArgTypeNames => Describe(withNameSpace: false);
    public string MethodSourceName => Signature(withNameSpace: true);
    public string MethodSourceNameNoNameSpace => Signature(withNameSpace: false);

    /// <summary>Those of its arguments and its result.</summary>
    public IEnumerable<Type> CarriedTypes => parameters.Select(static one => one.ParameterType).Prepend(RealReturnType);

    public static bool IsMarked(MethodInfo method) => FormOf(method) is not null;

    private (string? Formal, string? Simple) Addresses()
    {
        if (FormOf(Method) is not { } form)
            return default;
        var signature = "(" + parameters.Select(static one => one.ParameterType.ToString()).JoinByComma() + "):" + Method.ReturnType;
        if (form == Form.Addressable)
        {
            var address = Method.GetAttrNoInherit<KXSAddressableAttribute>()!.Address;
            Check(address);
            return HasService ? (address, address + signature) : default;
        }
        if (!HasService)
            return default;
        var name = form == Form.Long ? MethodSimpleName : Method.Name;
        return (name + signature, name);
    }

    private void Check(string? address)
    {
        Mini.ThrowIfTrue(address.Visible() && !HasService,
            "程序编写错误[{0}]定义了KXSAddressable，然而类[{1}]没有定义KXService", Method.Name, Class.GetSourceName());
        Mini.ThrowIfTrue(address.StartsWithG("this."), "KXSAddressable不能以[this.]开头: [{0}]", address);
    }

    private string Signature(bool withNameSpace) => "{0}.{1}({2}): {3}{4}".f(
        Class.GetSourceName(false), Method.Name, Describe(withNameSpace), Method.ReturnType.GetSourceName(withNameSpace),
        Method.IsStatic ? " static" : "");

    private string Describe(bool withNameSpace) =>
        parameters.Select(one => one.ParameterType.GetSourceName(withNameSpace) + " " + one.Name).JoinByComma();

    private static Type ResultOf(Type returned) =>
        returned == typeof(Task) ? typeof(void)
        : returned.IsGenericType && returned.GetGenericTypeDefinition() == typeof(Task<>) ? returned.GetGenericArguments()[0]
        : returned;

    private static Form? FormOf(MethodInfo method) =>
        Has<KXSAddressableAttribute>(method) ? Form.Addressable
        : Has<KXRPCAttribute>(method) || Has<KXSMethodAttribute>(method) ? Form.Short
        : Has<KXRPCLongAttribute>(method) || Has<KXSMethodLongAttribute>(method) ? Form.Long
        : null;

    private static bool Has<T>(MethodInfo method) where T : Attribute => method.IsDefined(typeof(T), false);

    private enum Form
    {
        Short,
        Long,
        Addressable,
    }
}
