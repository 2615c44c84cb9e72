namespace Base.Tests.Text;

public sealed class JsonHelperTests
{
    private sealed class Order
    {
        public string? Name { get; set; }
        public int Level { get; set; }
        public int[]? Items { get; set; }
    }

    [Fact]
    public void Texts_become_members_and_can_t_add_others()
    {
        Assert.Equal(
            """{"Name":"x","Level":"3","Items":[1,2],"Other":"青"}""",
            JsonHelper.ConvertToJson(
                typeof(Order), new Dictionary<string, string> { ["Name"] = "x", ["Level"] = "3", ["Items"] = "[1,2]", ["Other"] = "青" }));
        Assert.Equal(
            """{"Name":"x\",\"Level\":\"9\\"}""",
            JsonHelper.ConvertToJson(typeof(Order), new Dictionary<string, string> { ["Name"] = "x\",\"Level\":\"9\\" }));
    }
}
