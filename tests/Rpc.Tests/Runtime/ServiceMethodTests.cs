using System.Reflection;

namespace Rpc.Tests.Runtime.Services;

public class ServiceMethodTests
{
    private sealed class Card;

    [KXService("Tests"), KXAuth, KXSQueued(3)]
    private class Table
    {
        [KXSMethodLong] public void Sync(Card card, Card[] others) { }
        [KXRPC, KXSNoQueue, KXNoAuth] public Task<string> Ask(string name, int count) => Task.FromResult(name + count);
        [KXSMethod, KXSQueued] public Task Wait() => Task.CompletedTask;
        [KXSAddressable("Echo")] public string Repeat(string text) => text;
        public void Hidden() { }
    }

    [KXService]
    private sealed class BigTable : Table
    {
        [KXSMethodLong] public static string Get() => "";
    }

    private sealed class Guest
    {
        [KXSAddressable("Echo")] public void Come() { }
    }

    [KXService]
    private sealed class Walker
    {
        [KXSAddressable("this.Walk")] public void Walk() { }
    }

    private const string Card_ = "Rpc.Tests.Runtime.Services.ServiceMethodTests+Card";

    [Theory]
    [InlineData(typeof(Table), "Sync", $"Table.Sync({Card_}, {Card_}[]):System.Void", "Table.Sync")]
    [InlineData(typeof(Table), "Ask", "Ask(System.String, System.Int32):System.Threading.Tasks.Task`1[System.String]", "Ask")]
    [InlineData(typeof(Table), "Wait", "Wait():System.Threading.Tasks.Task", "Wait")]
    [InlineData(typeof(Table), "Repeat", "Echo", "Echo(System.String):System.String")]
    [InlineData(typeof(BigTable), "Get", "BigTable.Get():System.String", "BigTable.Get")]
    [InlineData(typeof(Table), "Hidden", null, null)]
    public void Marks_give_a_method_its_addresses(Type type, string name, string? formal, string? simple)
    {
        var method = Of(type, name);
        Assert.Equal((formal, simple), (method.MethodAddressFormal, method.MethodAddressExtra));
        Assert.Equal(formal is not null, ServiceMethod.IsMarked(method.Method));
    }

    [Theory]
    [InlineData(typeof(Table), "Sync", true, 3)]
    [InlineData(typeof(Table), "Ask", false, 0)]
    [InlineData(typeof(Table), "Wait", true, 1)]
    [InlineData(typeof(BigTable), "Get", true, 3)]
    public void A_method_follows_its_class_unless_it_says_otherwise(Type type, string name, bool needAuth, int queue)
    {
        var method = Of(type, name);
        Assert.Equal((needAuth, queue), (method.NeedAuth, method.QueueId));
    }

    [Fact]
    public void A_caller_gets_the_result_of_a_task()
    {
        Assert.Equal(typeof(string), Of(typeof(Table), "Ask").RealReturnType);
        Assert.True(Of(typeof(Table), "Wait") is { IsVoid: true, IsAsync: true });
        Assert.Equal("ServiceMethodTests.Table.Ask(string name, int count): Task<string>", Of(typeof(Table), "Ask").MethodSourceNameNoNameSpace);
    }

    [Theory]
    [InlineData(typeof(Guest), "Come", "没有定义KXService")]
    [InlineData(typeof(Walker), "Walk", "不能以[this.]开头")]
    public void Addresses_need_a_service_and_a_free_name(Type type, string name, string error) =>
        Assert.Contains(error, Assert.ThrowsAny<Exception>(() => Of(type, name)).Message);

    [Theory]
    [InlineData(-1)]
    [InlineData(8)]
    public void There_are_eight_queues(int queue) => Assert.Throws<Exception>(() => new KXSQueuedAttribute(queue));

    private static ServiceMethod Of(Type type, string name) =>
        new(type.GetMethod(name, BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public)!);
}
