// For every project that stands on this one, see Directory.Build.targets.
global using KXFrameWork.Common;
global using KXFrameWork.Interface.IOC;
global using MLib;
