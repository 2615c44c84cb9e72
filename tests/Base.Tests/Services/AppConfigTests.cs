namespace Base.Tests.Services;

public sealed class AppConfigTests
{
    private sealed class Provider(Dictionary<string, string> values) : IAppConfigProvider, IDefaultAppConfigProvider
    {
        public string? Get(string key) => values.GetValueOrDefault(key);
        public string[] Keys => [.. values.Keys];
    }

    [Fact]
    public void Settings_are_overridden_and_redirected_in_any_case() => FreshBase.Run(static () =>
    {
        Solo<IAppConfigProvider>.Bind(new Provider(new() { ["link.window"] = "64", ["b"] = " True ", ["c"] = "x" }));
        Assert.Equal(64, AppConfigLoader.SafeLoadAppConfig("Link.Window", 32));
        AppConfigLoader.Override(new Dictionary<string, string> { ["LINK.Window"] = "256", ["Empty"] = "" });
        Assert.Equal(256, AppConfigLoader.LoadAppConfigInt("Link.window"));
        Assert.Equal("", AppConfigLoader.SafeLoadAppConfig("empty", "default"));
        Assert.True(AppConfigLoader.EmptyInAppConfig("empty"));
        Assert.Equal("没有配置 [Empty]", Assert.Throws<Exception>(() => AppConfigLoader.LoadAppConfig("Empty")).Message);
        Assert.Equal("x", AppConfigLoader.LoadAppConfigOrAlt("nothing", "C"));

        AppConfigLoader.Redirect(new Dictionary<string, string> { ["A"] = "B", ["c"] = "nothing" });
        Assert.True(AppConfigLoader.SafeLoadAppConfig("a", false));
        Assert.Null(AppConfigLoader.LoadAppConfigIf("c"));
        Assert.Equal(["a", "b", "c", "empty", "link.window"], AppConfigLoader.GetAllConfigs().Keys);
        Assert.Throws<ArgumentException>(() => AppConfigLoader.Redirect(new Dictionary<string, string> { ["A"] = "", ["a"] = "" }));
        Assert.True(AppConfigLoader.SafeLoadAppConfig("a", false));
    });

    [Fact]
    public void A_text_that_is_no_number_is_an_error_and_changes_nothing() => FreshBase.Run(static () =>
    {
        Solo<IDefaultAppConfigProvider>.Bind(new Provider(new() { ["size"] = "big" }));
        ushort size = 7;
        Assert.Throws<FormatException>(() => { AppConfigLoader.SafeUpdateAppConfig("size", ref size); });
        Assert.False(AppConfigLoader.SafeUpdateAppConfig("nothing", ref size));
        Assert.False(AppConfigLoader.TryLoadAppConfigInt("nothing", out var number));
        Assert.Equal((7, 0), (size, number));
    });

    [Fact]
    public void A_provider_that_comes_late_is_found() => FreshBase.Run(static () =>
    {
        Assert.Contains("没有绑定", Assert.Throws<Exception>(() => AppConfigLoader.LoadAppConfigIf("a")).Message);
        Solo<IAppConfigProvider>.Bind(new Provider(new() { ["a"] = "1" }));
        Assert.Equal("1", AppConfigLoader.LoadAppConfigIf("a"));
    });
}
