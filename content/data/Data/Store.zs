{
	"items":{
		{"type":"Zentro.Store.Currency", "ID":"Shells", "symbol":"<sprite=0>"},
		{"type":"Zentro.Store.InventoryItem", "ID":"Mallet"},
		{"type":"Zentro.Store.InventoryItem", "ID":"Harpoon"},
		{"type":"Zentro.Store.InventoryItem", "ID":"Keg"},
		{"type":"Zentro.Store.InventoryItem", "ID":"Shuffle"},
		{"type":"Zentro.Store.InventoryItem", "ID":"Rockets"},
		{"type":"Zentro.Store.InventoryItem", "ID":"Coconuts"},
		{"type":"Zentro.Store.InventoryItem", "ID":"Jumpers"},
		{
			"type":"Zentro.Store.StorePackCurrency", "ID":"ShellsPack", "bodyName":"StoreRow", "icon":"levels/icon-shell",
			"currencyID":"Shells", "currencyCount":"0",
			"items":{{"type":"Zentro.Store.StorePackItemCount", "itemID":"Shells", "count":"500"}},
			"order":"0"
		},
		{
			"type":"Zentro.Store.StorePackIAP", "ID":"ShellChest", "bodyName":"StoreRow", "icon":"chest-open", "iapID":"ShellChest",
			"items":{{"type":"Zentro.Store.StorePackItemCount", "itemID":"Shells", "count":"2000"}},
			"order":"0"
		},
		{"type":"Zentro.Store.StoreTopic", "ID":"FieldBoosters", "bodyName":"StoreHeading", "order":"1"},
		{
			"type":"Zentro.Store.StorePackCurrency", "ID":"MalletPack", "bodyName":"StoreRow", "icon":"levels/booster-mallet",
			"currencyID":"Shells", "currencyCount":"60",
			"items":{{"type":"Zentro.Store.StorePackItemCount", "itemID":"Mallet", "count":"3"}},
			"order":"2"
		},
		{
			"type":"Zentro.Store.StorePackCurrency", "ID":"HarpoonPack", "bodyName":"StoreRow", "icon":"levels/booster-line",
			"currencyID":"Shells", "currencyCount":"90",
			"items":{{"type":"Zentro.Store.StorePackItemCount", "itemID":"Harpoon", "count":"3"}},
			"order":"3"
		},
		{
			"type":"Zentro.Store.StorePackCurrency", "ID":"KegPack", "bodyName":"StoreRow", "icon":"levels/booster-wrapped",
			"currencyID":"Shells", "currencyCount":"120", "savings":"0.2",
			"items":{{"type":"Zentro.Store.StorePackItemCount", "itemID":"Keg", "count":"5"}},
			"order":"4"
		},
		{
			"type":"Zentro.Store.StorePackCurrency", "ID":"ShufflePack", "bodyName":"StoreRow", "icon":"levels/booster-shuffle",
			"currencyID":"Shells", "currencyCount":"45",
			"items":{{"type":"Zentro.Store.StorePackItemCount", "itemID":"Shuffle", "count":"3"}},
			"order":"5"
		},
		{"type":"Zentro.Store.StoreTopic", "ID":"LevelBoosters", "bodyName":"StoreHeading", "order":"6"},
		{
			"type":"Zentro.Store.StorePackCurrency", "ID":"RocketsPack", "bodyName":"StoreRow", "icon":"levels/booster-rockets",
			"currencyID":"Shells", "currencyCount":"75",
			"items":{{"type":"Zentro.Store.StorePackItemCount", "itemID":"Rockets", "count":"3"}},
			"order":"7"
		},
		{
			"type":"Zentro.Store.StorePackCurrency", "ID":"CoconutsPack", "bodyName":"StoreRow", "icon":"levels/booster-bombs",
			"currencyID":"Shells", "currencyCount":"90",
			"items":{{"type":"Zentro.Store.StorePackItemCount", "itemID":"Coconuts", "count":"3"}},
			"order":"8"
		},
		{
			"type":"Zentro.Store.StorePackCurrency", "ID":"JumpersPack", "bodyName":"StoreRow", "icon":"levels/booster-jumpers",
			"currencyID":"Shells", "currencyCount":"90",
			"items":{{"type":"Zentro.Store.StorePackItemCount", "itemID":"Jumpers", "count":"3"}},
			"order":"9"
		},
		{
			"type":"Zentro.Store.StorePackCurrency", "ID":"LivesPack", "bodyName":"StoreRow", "icon":"levels/heart-full",
			"currencyID":"Shells", "currencyCount":"100",
			"items":{{"type":"ZMatchThree.Meta.RefuelLivesStorePackItem"}},
			"order":"0"
		}
	}
}
