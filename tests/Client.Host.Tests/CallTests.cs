using System.Collections;
using System.Reflection;
using GameHost.Services;
using GameHost.Tests;
using Rpc.Tests.Runtime.Concurrency;

namespace Client.Host.Tests;

/// <summary>The client's calls and the host's methods fit each other.</summary>
public sealed class CallTests
{
    public static TheoryData<string> Services() => new(typeof(GameHostApi).Assembly.GetTypes()
        .Where(type => type.Name.StartsWith("GameHostApi_Ext_", StringComparison.Ordinal)).Select(type => type.FullName!));

    [Theory, MemberData(nameof(Services))]
    public void Each_call_finds_one_method_of_its_types(string service)
    {
        var methods = typeof(HostService).Assembly.GetTypes().SelectMany(type => type.GetMethods(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly))
            .Where(method => method.IsDefined(typeof(KXSMethodAttribute), true)).ToLookup(Describe);
        var calls = typeof(GameHostApi).Assembly.GetType(service)!.GetMethods(BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly);
        Assert.NotEmpty(calls);
        var unfit = calls.Select(Describe).Where(call => methods[call].Count() != 1).ToList();
        Assert.True(unfit.Count == 0, "None or several methods for: " + string.Join('\n', unfit));
    }

    private static string Describe(MethodInfo method)
    {
        var types = method.GetParameters().Select(parameter => parameter.ParameterType);
        // The stubs' own: whom to call, and what else to send.
        if (method.IsStatic)
            types = types.Skip(1).SkipLast(1);
        var result = method.ReturnType == typeof(Task) ? typeof(void)
            : method.ReturnType is { IsGenericType: true } task && task.GetGenericTypeDefinition() == typeof(Task<>) ? task.GetGenericArguments()[0]
            : method.ReturnType;
        return $"{result} {method.Name}({string.Join(", ", types)})";
    }
}

/// <summary>Every operation with arguments that no game would send.</summary>
[Collection(nameof(OneHost))]
public sealed class HostileCallTests(HostFixture host)
{
    /// <summary>Developers may give themselves whatever they like.</summary>
    private static readonly HashSet<string> ForDevelopers = [
        .. typeof(DeveloperService).GetMethods(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly).Select(method => method.Name),
        nameof(EmailService.GMSendEmail)];

    [Theory]
    [InlineData("", -1)]
    [InlineData("没有的东西", int.MaxValue)]
    [InlineData("../../etc/passwd'; drop table players; --", int.MinValue)]
    [InlineData(null, 0)]
    public async Task Nobody_gains_by_nonsense(string? text, int number)
    {
        var api = await Enter();
        var data = api.Root!;
        var calls = typeof(GameHostApi).Assembly.GetTypes().Where(type => type.Name.StartsWith("GameHostApi_Ext_", StringComparison.Ordinal))
            .SelectMany(type => type.GetMethods(BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly))
            .Where(call => call.GetParameters().Length > 2 && !ForDevelopers.Contains(call.Name)).ToList();
        Assert.True(calls.Count > 50);
        var gains = new List<string>();
        foreach (var call in calls)
        {
            var before = Wealth(data);
            var arguments = call.GetParameters().Select(parameter => parameter.ParameterType == typeof(GameHostApi) ? api : Nonsense(parameter.ParameterType, text, number));
            try
            {
                await (Task)call.Invoke(null, [.. arguments.SkipLast(1), Array.Empty<object>()])!;
            }
            catch (RpcExceptionClient)
            {
                // A refusal like any other.
            }
            var after = Wealth(GameHost.Host.Current.Players.Find(api.Uid)!.Data);
            if (after.Zip(before).Any(pair => pair.First > pair.Second))
                gains.Add($"{call.Name}: {string.Join(' ', before)} -> {string.Join(' ', after)}");
        }
        Assert.True(gains.Count == 0, string.Join('\n', gains));
        // He is still a player like any other.
        Assert.Equal(10, (await api.Pray()).Count);
        api.Destroy("");
    }

    private static long[] Wealth(GameData data) => [
        data.Money, data.Gold, data.KeyPiece, data.Level, data.InfiniteFloorIndex,
        data.Equipments.Count, data.SynchroOrbs.Count, data.Heroes.Count, data.Items.Sum(item => (long)item.Count)];

    private static object? Nonsense(Type type, string? text, int number, int depth = 0)
    {
        if (type == typeof(string))
            return text;
        if (type.IsEnum)
            return type.GetEnumValues().Cast<object>().ElementAt(number > 0 ? ^1 : 0);
        if (type == typeof(bool))
            return number > 0;
        if (type.IsPrimitive)
            return type == typeof(byte) ? (object)unchecked((byte)number) : Convert.ChangeType(number, type, System.Globalization.CultureInfo.InvariantCulture);
        if (type.IsArray || depth > 2)
            return null;
        var value = Activator.CreateInstance(type)!;
        if (value is IList list)
        {
            for (var i = 0; i < 3; i++)
                list.Add(Nonsense(type.GetGenericArguments()[0], text ?? "", number, depth + 1));
            return list;
        }
        if (value is IDictionary)
            return value;
        foreach (var property in type.GetProperties().Where(property => property.CanWrite && property.GetIndexParameters().Length == 0))
            property.SetValue(value, Nonsense(property.PropertyType, text, number, depth + 1));
        foreach (var field in type.GetFields(BindingFlags.Public | BindingFlags.Instance).Where(field => !field.IsInitOnly))
            field.SetValue(value, Nonsense(field.FieldType, text, number, depth + 1));
        return value;
    }

    private async Task<GameHostApi> Enter()
    {
        Solo<INJson, NJsonImpl>.Bind();
        _ = MainThread.One;
        var name = "顽客" + Random.Shared.Next(1_000_000);
        var passport = new LoginHostApi();
        await passport.Init(host.Address);
        var account = await passport.Register(name, "剑");
        passport.Destroy("");
        var api = new GameHostApi();
        await api.Init(host.Address);
        var login = await api.TokenLogin(account.Token!, "");
        api.SetToken(login.UserSessionToken, login.Uid);
        await api.CreateNewUser(new CMsgCreateNewUser { name = name });
        api.SetDomain(await api.SyncData());
        return api;
    }
}
