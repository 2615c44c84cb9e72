using KXProtoBuf;

namespace KXFrameWork.ConfigTable;

/// <summary>
/// Nobody looks for repeated texts among those that are read, or only one collector does: files with a list of texts have
/// found them already.
/// </summary>
internal readonly struct InternScope : IDisposable
{
    private readonly RunStatus status;
    private readonly bool disabledBefore = MWPBConfig.DisableInternStrings;
    private readonly KXInternCollector? collectorBefore;

    public InternScope(RunStatus status)
    {
        this.status = status;
        collectorBefore = status.InternCollectorWhenDeser;
        status.InternCollectorWhenDeser = null;
        MWPBConfig.DisableInternStrings = true;
    }

    public void Dispose()
    {
        status.InternCollectorWhenDeser = collectorBefore;
        MWPBConfig.DisableInternStrings = disabledBefore;
    }
}
