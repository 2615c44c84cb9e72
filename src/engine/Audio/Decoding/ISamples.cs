namespace Engine;

/// <summary>The samples of a sound file one after the other. A frame is one sample for each channel.</summary>
internal interface ISamples : IDisposable
{
    int Channels { get; }
    int Rate { get; }

    /// <summary>In frames.</summary>
    int Length { get; }

    void Seek(int frame);

    /// <summary>Fills up to <paramref name="to"/>, -1 to 1, and says how many samples it gave; 0 at the end.</summary>
    int Read(Span<float> to);
}
