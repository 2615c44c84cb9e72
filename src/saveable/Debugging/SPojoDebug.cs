using System.Collections;

namespace KXFrameWork.SPojo;

/// <summary>Lets developers watch what is loaded and submitted.</summary>
internal static class SPojoDebug
{
    public static void Loaded(Saveable root, SavedArchive archive, LoadPass pass) { }
    public static void Submitted(SPojoDomain domain, IDictionary? submitted) { }
}
