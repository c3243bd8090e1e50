Console.WriteLine("Venmora");
