/*
 * Compares the client's static call stubs with the host's marked methods by reflection, without
 * calling any. Both sides are turned into the same kind of signature text, and each stub must
 * match exactly one host method.
 */
using System.Reflection;
using GameHost.Services;

namespace GameClientTests;

/// <summary>The client's calls and the host's methods fit each other.</summary>
public sealed class CallTests
{
    public static TheoryData<string> Services() => new(typeof(GameHostApi).Assembly.GetTypes()
        .Where(type => type.Name.StartsWith("GameHostApi_Ext_", StringComparison.Ordinal)).Select(type => type.FullName!));

    [Theory, MemberData(nameof(Services))]
    public void Each_call_finds_one_method_of_its_types(string service)
    {
        // DeclaredOnly keeps an inherited method from being listed again for each derived type,
        // which would look like a second match.
        var methods = typeof(HostService).Assembly.GetTypes().SelectMany(type => type.GetMethods(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly))
            .Where(method => method.IsDefined(typeof(KXSMethodAttribute), true)).ToLookup(Describe);
        var calls = typeof(GameHostApi).Assembly.GetType(service)!.GetMethods(BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly);
        Assert.NotEmpty(calls);
        // Comparing with an empty list makes a failure print the signatures that match no method
        // or several.
        Assert.Equal([], calls.Select(Describe).Where(call => methods[call].Count() != 1));
    }

    private static string Describe(MethodInfo method)
    {
        var types = method.GetParameters().Select(parameter => parameter.ParameterType);
        // The stubs' own: whom to call, and what else to send.
        if (method.IsStatic)
            types = types.Skip(1).SkipLast(1);
        // Task counts as void and Task<T> as T, so a stub returning Task<int> fits a host method
        // that returns int.
        var result = method.ReturnType == typeof(Task) ? typeof(void)
            : method.ReturnType is { IsGenericType: true } task && task.GetGenericTypeDefinition() == typeof(Task<>) ? task.GetGenericArguments()[0]
            : method.ReturnType;
        return $"{result} {method.Name}({string.Join(", ", types)})";
    }
}
