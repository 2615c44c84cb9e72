namespace K7Engine;

/// <summary>Counts how deep samples lie in each other, and how many of them lie above the level that is looked at.</summary>
public static class TProfiler
{
    private static int m_profileLevel = -1, m_currLevel, m_sampleLevel;

    /// <summary>Below 0 all samples count.</summary>
    public static void SetProfileLevel(int level) => m_profileLevel = level;

    public static void BeginFirstSample(string name) => BeginSample(name);

    public static void BeginSample(string name)
    {
        m_currLevel++;
        if (m_profileLevel < 0 || m_currLevel <= m_profileLevel)
            m_sampleLevel++;
    }

    public static void EndFirstSample() => EndSample();

    public static void EndSample()
    {
        if (m_currLevel <= m_sampleLevel)
            m_sampleLevel--;
        m_currLevel--;
    }

    internal static (int Depth, int Samples) Levels => (m_currLevel, m_sampleLevel);
}
