/*
 * Lets the program ask for a forecast without naming ValleyWeather.
 */
namespace ConsoleSample;

public interface IWeather : ISolo
{
    string Forecast();
}
