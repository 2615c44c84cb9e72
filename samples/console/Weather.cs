namespace ConsoleSample;

public interface IWeather : ISolo
{
    string Forecast();
}

/// <summary>The weather of the valley. The option "Sample_Rain" makes it rain.</summary>
public sealed class ValleyWeather : SingletonI<ValleyWeather, IWeather>, IWeather
{
    private static readonly bool rain = KXRuntimeOptions.Has("Sample_Rain", false);

    public string Forecast() => rain ? "山雨欲来" : "云淡风轻";
}
