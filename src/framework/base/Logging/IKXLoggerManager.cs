/*
 * Gives out loggers by name; KXLogManager implements it through GetLogger.
 */
namespace KXFrameWork.Interface.IOC;

public interface IKXLoggerManager
{
    IKXLogger Get(string name);
}
