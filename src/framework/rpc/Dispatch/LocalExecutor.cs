using System.Collections.Concurrent;
using System.Reflection;

namespace KXFrameWork.Common;

/// <summary>
/// What calls on the objects of one class need in one context: how to make them, what to put into them, and the runners
/// of its methods. Those of a service class are registered in the context at once.
/// </summary>
public sealed class LocalExecutor
{
    private const BindingFlags OfObjects = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    private readonly ConstructorInvoker? constructor;
    private readonly InjectedProperty[] injected;
    private readonly List<ITolvarServiceRunner> runners = [];

    // Names may come from outside, so only those that there are stay.
    private readonly ConcurrentDictionary<string, ITolvarServiceRunner> methodsByName = new(StringComparer.Ordinal);
    private readonly ConcurrentDictionary<string, Getter> gettersByName = new(StringComparer.Ordinal);

    public LocalExecutor(TolvarContext context, Type type)
    {
        Context = context;
        ForType = type;
        ServiceAttribute = type.GetAttrNoInherit<KXServiceAttribute>();
        if (ServiceAttribute is { DisabledByDefault: true } service && ServiceSettings.IsEnabled(type))
        {
            if (!service.NoGlobal)
                TolvarContext.Default.Enable(type, skipScan: true);
            context.Enable(type, skipScan: true);
        }
        if (!type.IsAbstract && type.GetConstructor(Type.EmptyTypes) is { } found)
            constructor = ConstructorInvoker.Create(found);
        injected = [.. type.GetProperties(OfObjects).Where(static one => one.IsDefined(typeof(KXInjectAttribute))).Select(static one => new InjectedProperty(one))];
        if (injected.GroupBy(static one => one.Type).FirstOrDefault(static same => same.Count() > 1) is { } twice)
            throw new AppCodeBugException("一个类里面被注入的一个类型只能有一个，现在重复了。[{0}][{1}]".f(type, twice.Key));
        if (CanService)
            foreach (var method in type.GetMethods(OfObjects | BindingFlags.Static).Where(ServiceMethod.IsMarked))
                Offer(new(this, new(method)));
    }

    public TolvarContext Context { get; }
    public Type ForType { get; }
    public KXServiceAttribute? ServiceAttribute { get; }
    public bool CanService => ServiceAttribute is not null;

    /// <summary>Whether the class has a public constructor without parameters. Else callers bring the objects.</summary>
    public bool CanNew => constructor is not null;

    /// <summary>How many addresses the class added, in all contexts.</summary>
    public int KXSMethodCount { get; private set; }

    internal IEnumerable<Type> InjectedTypes => injected.Select(static one => one.Type);

    public static LocalExecutor GetCached(TolvarContext? context, Type t) =>
        (context ?? TolvarContext.Default).GetLocalExecutorCached(t);

    /// <summary>The runners of the marked methods, overloads included.</summary>
    public IEnumerable<ITolvarServiceRunner> EnumRunners() => runners;

    /// <summary>Any method of the objects by its name, marked or not; null when there is none.</summary>
    public ITolvarServiceRunner? GetMethodCached(string methodName)
    {
        if (methodsByName.TryGetValue(methodName, out var known))
            return known;
        return ForType.GetMethods(OfObjects).FirstOrDefault(one => one.Name == methodName) is { } method
            ? methodsByName.GetOrAdd(method.Name, new TolvarServiceRunner(this, new(method)))
            : null;
    }

    /// <summary>Reads any property of the objects; null when there is none of that name.</summary>
    public Func<object, object?>? GetGetterCached(string propName) => FindGetter(propName)?.Read;

    /// <summary>Calls a method with its only argument, the request.</summary>
    public static Func<object, object?, object?> CreateExecFn(Type serviceType, Type requestType, MethodInfo mi)
    {
        Mini.ThrowIfFalse(
            mi.DeclaringType!.IsAssignableFrom(serviceType) && mi.GetParameters() is [var only] && only.ParameterType.IsAssignableFrom(requestType),
            "{0} 不接受 {1}", mi, requestType);
        return MethodInvoker.Create(mi).Invoke;
    }

    /// <summary>
    /// Follows a path of properties to a method, as in "Table.Cards.Draw". What it returns as the service is the object that
    /// the method runs on.
    /// </summary>
    /// <param name="offeredOnly">For paths from outside: public properties and marked methods alone are there.</param>
    public (object Service, ITolvarServiceRunner Runner, string Method) Find(object service, string exp, bool offeredOnly = false)
    {
        Mini.ThrowIfFalse(service.GetType() == ForType, "MW程序编写错误：Type不一致");
        var dot = exp.IndexOf('.');
        if (dot < 0)
            return GetMethodCached(exp) is { } runner && (!offeredOnly || ServiceMethod.IsMarked(runner.TheMethodInfo))
                ? (service, runner, runner.TheMethodInfo.Name)
                : throw NotCallable(exp, exp);
        var name = exp[..dot];
        if (FindGetter(name) is not { } getter || (offeredOnly && !getter.IsPublic))
            throw new Exception("{0}.{1} 找不到 {2}".f(ForType.GetSourceName(), exp, name));
        var next = getter.Read(service) ?? throw NotCallable(exp, name);
        return GetCached(Context, next.GetType()).Find(next, exp[(dot + 1)..], offeredOnly);
    }

    internal object Create()
    {
        var service = constructor?.Invoke() ?? throw new AppCodeBugException("{0}没有公开的无参构造函数".f(ForType.GetSourceName()));
        if (service is INeedTolvarName named)
            named.TolvarName = Context.Name;
        return service;
    }

    internal object Inject(object service, ReadOnlySpan<object?> members)
    {
        foreach (var property in injected)
            foreach (var member in members)
                if (property.Type.IsInstanceOfType(member))
                {
                    property.Set(service, member);
                    break;
                }
        return service;
    }

    private Getter? FindGetter(string name)
    {
        if (gettersByName.TryGetValue(name, out var known))
            return known;
        return ForType.GetProperty(name, OfObjects) is { } property && property.GetGetMethod(nonPublic: true) is { } get
            ? gettersByName.GetOrAdd(property.Name, new Getter(MethodInvoker.Create(get).Invoke, get.IsPublic))
            : null;
    }

    private void Offer(TolvarServiceRunner runner)
    {
        if (!runner.Method.HasService)
            throw new AppCodeBugException("程序编写错误：[{0}]的类没有定义KXService".f(runner.Method.MethodFullName));
        runners.Add(runner);
        methodsByName[runner.Method.Method.Name] = runner;
        if (runner.Method.MethodAddressFormal.Visible())
            KXSMethodCount += Context.Register(runner);
    }

    private Exception NotCallable(string exp, string name) =>
        new("{0}.{1}无法调用，{2}为NULl".f(ForType.GetSourceName(), exp, name));

    private sealed record Getter(Func<object, object?> Read, bool IsPublic);

    private sealed class InjectedProperty(PropertyInfo property)
    {
        private readonly MethodInvoker? setter = property.GetSetMethod(nonPublic: true) is { } set ? MethodInvoker.Create(set) : null;

        public Type Type => property.PropertyType;

        public void Set(object service, object? value)
        {
            if (setter is null)
                throw new AppCodeBugException("{0}.{1} 没有Set".f(property.DeclaringType, property.Name));
            setter.Invoke(service, value);
        }
    }
}
