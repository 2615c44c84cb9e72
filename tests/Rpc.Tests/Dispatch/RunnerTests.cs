namespace Rpc.Tests.Dispatch;

public class RunnerTests
{
    private readonly TolvarContext context = new("runners", link: false, cleanPluginMode: true, readyToServe: false);

    static RunnerTests() => Solo<INJson, NJsonImpl>.Bind();

    public RunnerTests() => context.ScanType(typeof(RoomService));

    [Fact]
    public void What_came_with_the_call_is_put_into_the_service_by_type()
    {
        var who = context.FindRunner("Who")!;
        Assert.Equal("Hi  #0 @runners", who.CreateAndExec([], "Hi"));
        Assert.Equal("Hi 阿青 #3 @runners", who.CreateAndExec([null, new Player("阿青"), 3, new Player("late")], "Hi"));
    }

    [Fact]
    public async Task A_call_ends_with_its_task()
    {
        var count = context.FindRunner("RoomService.Count")!;
        Assert.Equal(8, count.ExecuteSync0(7));
        Assert.Equal(8, await count.ExecuteAsync0<int>(7));
        Assert.Null(await context.FindRunner("Wait")!.ExecuteAsync(default));
    }

    [Fact]
    public async Task What_a_method_throws_reaches_the_caller_as_it_is()
    {
        var fail = context.FindRunner("Fail")!;
        Assert.Equal((ErrorCode)1001, Assert.Throws<RpcException>(() => fail.CreateAndExec([])).EC);
        await Assert.ThrowsAsync<RpcException>(() => fail.ExecuteAsync(default));
    }

    [Fact]
    public void Static_methods_have_no_service()
    {
        var mix = context.FindRunner("Mix")!;
        Assert.Contains("是static", Assert.ThrowsAny<Exception>(() => mix.Create()).Message);
        Assert.Contains("不是static", Assert.ThrowsAny<Exception>(() => context.FindRunner("Who")!.ExecStatic("Hi")).Message);
    }

    [Fact]
    public void Arguments_can_be_texts()
    {
        var mix = context.FindRunner("Mix")!;
        var args = mix.ParseArgs(new Dictionary<string, string> { ["COUNT"] = "5", ["1"] = "a b", ["day"] = "Monday", ["rest"] = "\"x\"" });
        Assert.Equal("5 a b Monday x", mix.ExecStatic(args));
        Assert.Equal([0, null, DayOfWeek.Sunday, null], mix.ParseArgs(null));
        Assert.Contains("反序列化Json异常", Assert.ThrowsAny<Exception>(() => mix.ParseArgs(new Dictionary<string, string> { ["0"] = "many" })).Message);
        Assert.Equal([7], context.FindRunner("RoomService.Count")!.ParseSingleArg("7"));
        Assert.Contains("参数个数不是1", Assert.ThrowsAny<Exception>(() => mix.ParseSingleArg("7")).Message);
    }

    [Fact]
    public void Methods_are_listed_in_columns() =>
        Assert.Equal("[Tests]       RoomService.Twice(int number): string static",
            context.FindRunner("Twice(System.Int32):System.String")!.CatSigiture(simple: true));
}
