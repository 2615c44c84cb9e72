namespace Corvane.ResourceManager;

/// <summary>What a load has taken so far, for those who trace it.</summary>
internal readonly struct LoadClock()
{
    private readonly BirthCer birth = BirthCer.New();
    private readonly FrameCountCer start = FrameCountCer.New;

    public string Cost => birth.AgeStr;
    public int Frames => start.Age;
}
