namespace LocalServer.Requests;

/// <summary>
/// A class that answers requests; see <see cref="RequestAttribute"/>. Every feature of this assembly is found by itself and
/// made once. Its constructor may ask for the tables, the clock, random numbers and whatever else the server offers.
/// </summary>
public interface IFeature;
