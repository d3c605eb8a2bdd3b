{
	"items":{
		{
			"type":"Zentro.UIColorScheme",
			"ID":"Default",
			"colors":{ "IAP":"255.212.46.255" }
		}
	}
}
