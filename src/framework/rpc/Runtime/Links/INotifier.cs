/*
 * Adds descriptive texts, a status and a monitoring switch to something that runs and stops.
 */
namespace KXFrameWork.Net;

public interface INotifier : ISimpleRunStop
{
    string Name { get; }
    string Desc { get; }
    string Version { get; }
    bool MonitorDisabled { get; set; }
    bool IsDummy { get; }
    string Status { get; }
}
